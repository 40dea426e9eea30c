#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// The numbers and names of MS-NRBF that the record's reader and writer share.
namespace engine::recordtags {

enum class Tag : std::uint8_t {
    header = 0,
    classWithId = 1,
    systemClass = 4,
    libraryClass = 5,
    string = 6,
    array = 7,
    typedPrimitive = 8,
    reference = 9,
    null = 10,
    end = 11,
    library = 12,
    fewNulls = 13,
    manyNulls = 14,
    primitiveArray = 15,
    objectArray = 16,
    stringArray = 17,
};

enum class Kind : std::uint8_t {
    primitive,
    string,
    object,
    systemClass,
    libraryClass,
    objectArray,
    stringArray,
    primitiveArray
};

enum class Primitive : std::uint8_t {
    none = 0,
    boolean,
    byte,
    character,
    decimal = 5,
    float64,
    int16,
    int32,
    int64,
    int8,
    float32,
    timeSpan,
    dateTime,
    uint16,
    uint32,
    uint64,
};

enum class Shape : std::uint8_t { single, jagged };

template <class T>
inline constexpr Primitive primitiveOf = Primitive::none;
template <>
inline constexpr Primitive primitiveOf<int> = Primitive::int32;
template <>
inline constexpr Primitive primitiveOf<float> = Primitive::float32;

// "System.Int32[][]" for a vector of vectors of int.
template <class T>
std::string typeName() {
    if constexpr (std::is_same_v<T, int>) return "System.Int32";
    else if constexpr (std::is_same_v<T, float>) return "System.Single";
    else if constexpr (std::is_same_v<T, std::string>) return "System.String";
    else return typeName<typename T::value_type>() + "[]";
}

// A list's class name up to the library of its element type.
template <class Element>
std::string listNameStart() {
    return "System.Collections.Generic.List`1[[" + typeName<Element>() + ",";
}

}  // namespace engine::recordtags
