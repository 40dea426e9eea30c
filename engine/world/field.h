// Fields of components and rooms that data may fill and tests may read, one line each:
//
//     FIELD(int, maxhuman, 0);      int, float, bool, std::string, Vec3, Color, Template, or a List of such
//     PART(mc1);                    an Obj bound to the part of that key, if there is one
//     NEEDED_PART(mcbody);          the same, but the checker insists on it
//     PARTS(mcgunlist);             a List<Obj>: as data lists it, else the children of the part of that key
#pragma once

#include "engine/world/template.h"

#include <span>
#include <type_traits>

namespace engine {

struct FieldKind {
    enum Shape { number, flag, text, point, color, copy, part, neededPart, parts, other } shape;
    int depth;  // how many lists deep
    void (*fill)(void* field, Data value);
    double (*read)(void* field, std::span<const int> indices);
    void (*write)(void* field, std::span<const int> indices, double value);
};

struct FieldSlot {
    const char* name;
    void* address;
    const FieldKind* kind;
    const char* file = nullptr;  // of a FIELD
    unsigned line = 0;
};
void announceField(const FieldSlot& slot);  // to the component being made

namespace fields {

template <class T>
concept Sequence = !std::is_same_v<T, std::string> && requires(T & t) {
    t.size();
    t[0];
};

template <class T>
constexpr FieldKind::Shape shapeOf() {
    if constexpr (Sequence<T>) return shapeOf<typename T::value_type>();
    else if constexpr (std::is_same_v<T, bool>) return FieldKind::flag;
    else if constexpr (std::is_arithmetic_v<T>) return FieldKind::number;
    else if constexpr (std::is_same_v<T, std::string>) return FieldKind::text;
    else if constexpr (std::is_same_v<T, Vec3>) return FieldKind::point;
    else if constexpr (std::is_same_v<T, Color>) return FieldKind::color;
    else if constexpr (std::is_same_v<T, Template>) return FieldKind::copy;
    else return FieldKind::other;
}

template <class T>
constexpr int depthOf() {
    if constexpr (Sequence<T>) return 1 + depthOf<typename T::value_type>();
    else return 0;
}

template <class T>
void fill(T& field, Data value) {
    if constexpr (Sequence<T>) {
        if constexpr (requires { field.resize(0); }) field.resize(value.size());
        for (int i = 0; i < value.size() && i < static_cast<int>(field.size()); ++i) fill(field[i], value[i]);
    } else if constexpr (std::is_same_v<T, bool>) field = value.flag();
    else if constexpr (std::is_integral_v<T>) field = value.whole();
    else if constexpr (std::is_floating_point_v<T>) field = value.number();
    else if constexpr (std::is_same_v<T, std::string>) field = value.text();
    else if constexpr (std::is_same_v<T, Vec3>) field = value.point();
    else if constexpr (std::is_same_v<T, Color>) field = value.color();
    else if constexpr (std::is_same_v<T, Template>) field = Template::named(value.text());
}

// A list without an index reads as its length, a reference as 1 or 0.
template <class T>
double read(T& field, std::span<const int> indices) {
    if constexpr (Sequence<T>) {
        const long size = static_cast<long>(field.size());
        if (indices.empty()) return static_cast<double>(size);
        if (indices[0] < 0 || indices[0] >= size) throwPastEnd(indices[0], size);
        return read(field[indices[0]], indices.subspan(1));
    } else if constexpr (std::is_arithmetic_v<T>) return static_cast<double>(field);
    else if constexpr (std::is_constructible_v<bool, T&>) return field ? 1 : 0;
    else throwMissing("the field is no number");
}

template <class T>
void write(T& field, std::span<const int> indices, double value) {
    if constexpr (Sequence<T>) {
        const long size = static_cast<long>(field.size());
        if (indices.empty()) throwMissing("the field is a list and needs an index");
        if (indices[0] < 0 || indices[0] >= size) throwPastEnd(indices[0], size);
        write(field[indices[0]], indices.subspan(1), value);
    } else if constexpr (std::is_arithmetic_v<T>) field = static_cast<T>(value);
    else throwMissing("the field is no number");
}

template <class T, FieldKind::Shape shape = shapeOf<T>()>
inline constexpr FieldKind kindOf{
    shape, depthOf<T>(), [](void* f, Data value) { fill(*static_cast<T*>(f), value); },
    [](void* f, std::span<const int> i) { return read(*static_cast<T*>(f), i); },
    [](void* f, std::span<const int> i, double value) { write(*static_cast<T*>(f), i, value); }};

template <class T>
T announced(const char* name, T* field, T first, const char* file, unsigned line) {
    announceField({name, field, &kindOf<T>, file, line});
    return first;
}
Obj part(const char* name, Obj* field, bool needed);
List<Obj> parts(const char* name, List<Obj>* field);

}  // namespace fields
}  // namespace engine

#define FIELD(type, name, ...) \
    type name = engine::fields::announced<type>(#name, &name, type{__VA_ARGS__}, __FILE__, __LINE__)
#define PART(name) engine::Obj name = engine::fields::part(#name, &name, false)
#define NEEDED_PART(name) engine::Obj name = engine::fields::part(#name, &name, true)
#define PARTS(name) engine::List<engine::Obj> name = engine::fields::parts(#name, &name)
