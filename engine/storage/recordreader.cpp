#include <bit>
#include <map>

#include "engine/storage/recordformat.h"
#include "engine/storage/recordtags.h"

namespace engine {
namespace {

using namespace recordtags;

struct Malformed {};

void require(bool holds) {
    if (!holds) throw Malformed{};
}

// A few bytes can claim a billion nulls, or refer to one large array a thousand times.
// So whatever is built is paid for first, from an allowance of dozens of real saves.
class Allowance {
public:
    void spend(std::size_t bytes) {
        require(bytes <= left);
        left -= bytes;
    }

private:
    std::size_t left = 4 << 20;
};

struct Type {
    Kind kind = Kind::object;
    Primitive primitive = Primitive::none;
};

// A member or an entry of an array: a number, null, or the id of another node.
struct Cell {
    enum class Holds : std::uint8_t { null, int32, float32, otherNumber, node } holds = Holds::null;
    int bits = 0;
};

struct ClassLayout {
    std::string_view name;
    std::vector<std::string_view> memberNames;
    std::vector<Type> memberTypes;
};

struct Node {
    enum class Is { instance, array, string } is = Is::array;
    const ClassLayout* layout = nullptr;
    std::string_view text;
    std::vector<Cell> cells;
};

// First step: the bytes as nodes by id. No name in them makes it do anything.
class Graph {
public:
    Graph(std::string_view stream, Allowance& limit) : bytes(stream), allowance(limit) {
        require(read<Tag>() == Tag::header);
        rootId = readInt();
        readInt();
        require(readInt() == 1 && readInt() == 0);
        for (Tag tag = nextTag(); tag != Tag::end; tag = nextTag()) readNode(tag, 0);
        require(bytes.empty());
    }

    const Node& root() const { return node({Cell::Holds::node, rootId}); }

    const Node& node(Cell cell) const {
        const auto found = nodes.find(cell.bits);
        require(cell.holds == Cell::Holds::node && found != nodes.end());
        return found->second;
    }

private:
    static constexpr int deepestNesting = 16;
    static constexpr std::size_t bytesPerNode = 160;

    std::string_view take(std::size_t count) {
        require(count <= bytes.size());
        const std::string_view taken = bytes.substr(0, count);
        bytes.remove_prefix(count);
        return taken;
    }

    template <class Byte = std::uint8_t>
    Byte read() {
        return static_cast<Byte>(static_cast<std::uint8_t>(take(1)[0]));
    }

    int readInt() {
        std::uint32_t value = 0;
        for (int shift = 0; shift < 32; shift += 8) value |= std::uint32_t{read()} << shift;
        return static_cast<int>(value);
    }

    std::size_t readCount() {
        const int count = readInt();
        require(count >= 0);
        return static_cast<std::size_t>(count);
    }

    std::string_view readText() {
        std::size_t length = 0;
        for (int shift = 0; shift < 35; shift += 7) {
            const std::uint8_t byte = read();
            length |= std::size_t{byte & 0x7fu} << shift;
            if (byte < 0x80) return take(length);
        }
        throw Malformed{};
    }

    // Libraries may be announced before any object; which they are does not matter.
    Tag nextTag() {
        Tag tag = read<Tag>();
        for (; tag == Tag::library; tag = read<Tag>()) {
            readInt();
            readText();
        }
        return tag;
    }

    Type readType(Kind kind) {
        require(kind <= Kind::primitiveArray);
        if (kind == Kind::primitive || kind == Kind::primitiveArray) return {kind, read<Primitive>()};
        if (kind == Kind::systemClass || kind == Kind::libraryClass) readText();
        if (kind == Kind::libraryClass) readInt();
        return {kind};
    }

    Cell readPrimitive(Primitive primitive) {
        using enum Primitive;
        switch (primitive) {
            case int32: return {Cell::Holds::int32, readInt()};
            case float32: return {Cell::Holds::float32, readInt()};
            case boolean:
            case byte:
            case int8: take(1); break;
            case int16:
            case uint16: take(2); break;
            case uint32: take(4); break;
            case float64:
            case int64:
            case uint64:
            case timeSpan:
            case dateTime: take(8); break;
            case decimal: readText(); break;
            case character: take(static_cast<std::size_t>(std::max(0, std::countl_one(read()) - 1))); break;
            default: throw Malformed{};
        }
        return {Cell::Holds::otherNumber};
    }

    Cell readCell(Tag tag, int depth) {
        if (tag == Tag::null) return {};
        if (tag == Tag::reference) return {Cell::Holds::node, readInt()};
        if (tag == Tag::typedPrimitive) return readPrimitive(read<Primitive>());
        return {Cell::Holds::node, readNode(tag, depth + 1)};
    }

    template <class TypeAt>
    std::vector<Cell> readCells(std::size_t count, TypeAt typeAt, int depth) {
        allowance.spend(count * sizeof(Cell));
        std::vector<Cell> cells(count);
        for (std::size_t at = 0; at < count;) {
            if (const Type type = typeAt(at); type.kind == Kind::primitive) {
                cells[at++] = readPrimitive(type.primitive);
            } else if (const Tag tag = nextTag(); tag == Tag::fewNulls || tag == Tag::manyNulls) {
                at += tag == Tag::fewNulls ? read() : readCount();
                require(at <= count);
            } else {
                cells[at++] = readCell(tag, depth);
            }
        }
        return cells;
    }

    const ClassLayout& readLayout(Tag tag, int id) {
        if (tag == Tag::classWithId) {
            const auto earlier = layouts.find(readInt());
            require(earlier != layouts.end());
            return earlier->second;
        }
        ClassLayout layout{readText(), {}, {}};
        const std::size_t count = readCount();
        allowance.spend(bytesPerNode + count * 2 * (sizeof(std::string_view) + sizeof(Type)));
        for (std::size_t member = 0; member < count; ++member) layout.memberNames.push_back(readText());
        for (const char kind : take(count)) layout.memberTypes.push_back(readType(static_cast<Kind>(kind)));
        if (tag == Tag::libraryClass) readInt();
        const auto [stored, isNew] = layouts.emplace(id, std::move(layout));
        require(isNew);
        return stored->second;
    }

    std::vector<Cell> readArray(Tag tag, int depth) {
        if (tag == Tag::array) require(read<Shape>() <= Shape::jagged && readInt() == 1);
        const std::size_t count = readCount();
        Type type;
        if (tag == Tag::array) type = readType(read<Kind>());
        if (tag == Tag::primitiveArray) type = readType(Kind::primitive);
        return readCells(
            count, [type](std::size_t) { return type; }, depth);
    }

    int readNode(Tag tag, int depth) {
        require(depth <= deepestNesting);
        allowance.spend(bytesPerNode);
        const int id = readInt();
        Node node;
        switch (tag) {
            case Tag::string:
                node.is = Node::Is::string;
                node.text = readText();
                break;
            case Tag::classWithId:
            case Tag::systemClass:
            case Tag::libraryClass: {
                node.is = Node::Is::instance;
                node.layout = &readLayout(tag, id);
                const std::vector<Type>& types = node.layout->memberTypes;
                node.cells = readCells(
                    types.size(), [&types](std::size_t at) { return types[at]; }, depth);
                break;
            }
            case Tag::array:
            case Tag::primitiveArray:
            case Tag::objectArray:
            case Tag::stringArray: node.cells = readArray(tag, depth); break;
            default: throw Malformed{};
        }
        require(nodes.emplace(id, std::move(node)).second);
        return id;
    }

    std::string_view bytes;
    Allowance& allowance;
    int rootId = 0;
    std::map<int, Node> nodes;
    std::map<int, ClassLayout> layouts;
};

// Second step: the root's members as values.
class Members {
public:
    Members(const Graph& nodes, Allowance& limit) : graph(nodes), allowance(limit) {}

    Record record() {
        const Node& root = graph.root();
        require(root.is == Node::Is::instance);
        Record result{copyOf(root.layout->name), {}};
        for (std::size_t at = 0; at < root.cells.size(); ++at) {
            if (root.cells[at].holds == Cell::Holds::null) continue;
            allowance.spend(2 * sizeof(Record::Member));
            result.members.push_back({copyOf(root.layout->memberNames[at]), valueOf(root.cells[at])});
        }
        return result;
    }

private:
    std::string copyOf(std::string_view text) {
        allowance.spend(text.size());
        return std::string(text);
    }

    Record::Value valueOf(Cell cell) {
        if (cell.holds == Cell::Holds::int32) return as<int>(cell);
        if (cell.holds == Cell::Holds::float32) return as<float>(cell);
        if (cell.holds != Cell::Holds::node) return {};
        const Node& node = graph.node(cell);
        if (node.is == Node::Is::instance) {
            using std::vector;
            return listOfAny<int, float, vector<int>, vector<float>, vector<vector<int>>, vector<std::string>>(node);
        }
        if (node.is == Node::Is::array && (node.cells.empty() || node.cells[0].holds == Cell::Holds::int32))
            return Record::IntArray{as<std::vector<int>>(cell)};
        return {};
    }

    template <class Element, class... Others>
    Record::Value listOfAny(const Node& list) {
        if (list.layout->name.starts_with(listNameStart<Element>())) {
            const Node& items = graph.node(member(list, "_items"));
            return firstOf<Element>(items, static_cast<std::size_t>(as<int>(member(list, "_size"))));
        }
        if constexpr (sizeof...(Others) > 0) return listOfAny<Others...>(list);
        else return {};
    }

    static Cell member(const Node& instance, std::string_view name) {
        require(instance.cells.size() <= mostListMembers);
        for (std::size_t at = 0; at < instance.cells.size(); ++at)
            if (instance.layout->memberNames[at] == name) return instance.cells[at];
        throw Malformed{};
    }

    template <class Element>
    std::vector<Element> firstOf(const Node& array, std::size_t count) {
        require(array.is == Node::Is::array && count <= array.cells.size());
        allowance.spend(count * sizeof(Element));
        std::vector<Element> values(count);
        for (std::size_t at = 0; at < count; ++at) values[at] = as<Element>(array.cells[at]);
        return values;
    }

    template <class T>
    T as(Cell cell) {
        if constexpr (std::is_arithmetic_v<T>) {
            require(cell.holds == (std::is_same_v<T, int> ? Cell::Holds::int32 : Cell::Holds::float32));
            return std::bit_cast<T>(cell.bits);
        } else if constexpr (std::is_same_v<T, std::string>) {
            if (cell.holds == Cell::Holds::null) return {};
            const Node& node = graph.node(cell);
            require(node.is == Node::Is::string);
            return copyOf(node.text);
        } else {
            const Node& array = graph.node(cell);
            return firstOf<typename T::value_type>(array, array.cells.size());
        }
    }

    static constexpr std::size_t mostListMembers = 8;

    const Graph& graph;
    Allowance& allowance;
};

}  // namespace

std::optional<Record> readRecord(std::string_view bytes) {
    try {
        Allowance allowance;
        const Graph graph(bytes, allowance);
        return Members(graph, allowance).record();
    } catch (const Malformed&) {
        return std::nullopt;
    }
}

}  // namespace engine
