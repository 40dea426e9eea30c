/*
 * Turns a Record into the bytes of the MS-NRBF format. The root object goes out in a fixed order:
 * header, library, member names, member kinds, type details, then values. Numbers are written in
 * place, while a list or array leaves only a reference with a new id and queues a closure that
 * writes it later. Running the queue can lengthen it, as a list queues its array and a jagged
 * array its rows, until nothing waits and the end mark follows.
 */
#include <bit>
#include <deque>
#include <functional>
#include <map>

#include "engine/storage/recordformat.h"
#include "engine/storage/recordtags.h"

namespace engine {
namespace {

using namespace recordtags;

constexpr int rootId = 1;
constexpr int libraryId = 2;

template <class Element>
std::string listName() {
    return listNameStart<Element>() + " mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089]]";
}

// Writes the root first, and every list and array after the object that refers to it.
class Writer {
public:
    std::string write(const Record& record, std::string_view library) {
        put(Tag::header, rootId, -1, 1, 0);
        put(Tag::library, libraryId, library);
        put(Tag::libraryClass, rootId, record.className, count(record.members));
        for (const auto& member : record.members) put(member.name);
        // Kinds, type details and values each need a pass of their own: the format wants all the
        // kinds before the first detail, and all the details before the library id and the values.
        for (const auto& member : record.members)
            std::visit([this](const auto& value) { put(kindOf(value)); }, member.value);
        for (const auto& member : record.members)
            std::visit([this](const auto& value) { putTypeOf(value); }, member.value);
        put(libraryId);
        for (const auto& member : record.members)
            std::visit([this](const auto& value) { putMember(value); }, member.value);
        // A closure may append to the queue while it runs; push_back on a deque leaves the front
        // element where it is, and the pop comes only after the call.
        for (; !waiting.empty(); waiting.pop_front()) waiting.front()();
        put(Tag::end);
        return std::move(bytes);
    }

private:
    template <class T>
    static int count(const std::vector<T>& values) {
        return static_cast<int>(values.size());
    }

    template <class Byte>
    requires std::is_enum_v<Byte>
    void put(Byte byte) { bytes += static_cast<char>(byte); }
    void put(int value) {
        for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(value >> shift);
    }
    void put(float value) { put(std::bit_cast<int>(value)); }
    void put(std::string_view text) {
        std::size_t length = text.size();
        // Seven bits to a byte, lowest first, with the top bit set while more follow: a length of
        // 300 becomes 0xAC 0x02, and 127 still fits in one byte.
        for (; length >= 0x80; length >>= 7) bytes += static_cast<char>(length | 0x80);
        bytes += static_cast<char>(length);
        bytes += text;
    }
    template <class... Parts>
    requires(sizeof...(Parts) > 1) void put(const Parts&... parts) { (put(parts), ...); }

    template <class T>
    static Kind kindOf(const T&) {
        if constexpr (std::is_same_v<T, Record::Foreign>) return Kind::object;
        else if constexpr (std::is_arithmetic_v<T>) return Kind::primitive;
        else if constexpr (std::is_same_v<T, Record::IntArray>) return Kind::primitiveArray;
        else return Kind::systemClass;
    }

    // A Foreign member adds nothing here, since its kind needs no detail; its value is then
    // written as null.
    template <class T>
    void putTypeOf(const T&) {
        if constexpr (std::is_arithmetic_v<T>) put(primitiveOf<T>);
        else if constexpr (std::is_same_v<T, Record::IntArray>) put(Primitive::int32);
        else if constexpr (!std::is_same_v<T, Record::Foreign>) put(listName<typename T::value_type>());
    }

    template <class T>
    void putMember(const T& value) {
        if constexpr (std::is_same_v<T, Record::Foreign>) put(Tag::null);
        else if constexpr (std::is_arithmetic_v<T>) put(value);
        else if constexpr (std::is_same_v<T, Record::IntArray>) referToArray(value.values);
        else referTo([this, &value](int id) { putList(id, value); });
    }

    // The id is fixed when the reference is written, so that the object written later carries the
    // same one. The queued closures hold references into the record, which must stay unchanged
    // until write() has emptied the queue.
    void referTo(std::function<void(int)> putObject) {
        const int id = ++lastId;
        put(Tag::reference, id);
        waiting.push_back([id, putObject = std::move(putObject)] { putObject(id); });
    }

    template <class T>
    void referToArray(const std::vector<T>& values) {
        referTo([this, &values](int id) { putArray(id, values); });
    }

    template <class T>
    static constexpr Kind arrayKind = std::is_arithmetic_v<T>          ? Kind::primitiveArray
                                      : std::is_same_v<T, std::string> ? Kind::stringArray
                                                                       : Kind::systemClass;

    template <class T>
    void putArrayType() {
        if constexpr (arrayKind<T> == Kind::primitiveArray) put(primitiveOf<T>);
        else if constexpr (arrayKind<T> == Kind::systemClass) put(typeName<std::vector<T>>());
    }

    // The class is described once, by its first list. If two lists of int are the only members,
    // they get ids 3 and 4: list 3 writes the description and its array takes 5; list 4 points to
    // 3 for the description, and its array takes 6.
    template <class T>
    void putList(int id, const std::vector<T>& items) {
        const auto [first, isFirst] = firstListOfClass.try_emplace(listName<T>(), id);
        if (isFirst) {
            put(Tag::systemClass, id, first->first, 3, "_items", "_size", "_version");
            put(arrayKind<T>, Kind::primitive, Kind::primitive);
            putArrayType<T>();
            put(Primitive::int32, Primitive::int32);
        } else {
            put(Tag::classWithId, id, first->second);
        }
        referToArray(items);
        put(count(items), 0);
    }

    template <class T>
    void putArray(int id, const std::vector<T>& values) {
        if constexpr (std::is_arithmetic_v<T>) {
            put(Tag::primitiveArray, id, count(values), primitiveOf<T>);
            for (const T value : values) put(value);
        } else if constexpr (std::is_same_v<T, std::string>) {
            put(Tag::stringArray, id, count(values));
            for (const std::string& text : values) put(Tag::string, ++lastId, text);
        } else {
            // With rows of int this says: jagged, one dimension, elements that are primitive
            // arrays, and Int32 as their detail.
            put(Tag::array, id, Shape::jagged, 1, count(values), arrayKind<typename T::value_type>);
            putArrayType<typename T::value_type>();
            for (const T& row : values) referToArray(row);
        }
    }

    std::string bytes;
    int lastId = libraryId;
    std::deque<std::function<void()>> waiting;
    std::map<std::string, int> firstListOfClass;
};

}  // namespace

std::string writeRecord(const Record& record, std::string_view library) { return Writer().write(record, library); }

}  // namespace engine
