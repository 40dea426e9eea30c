// The two ways to hold things that may not be there: Ref and List. Both throw Missing, which ends
// the running step and nothing else.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <exception>
#include <string>
#include <vector>

namespace engine {

class Missing : public std::exception {
public:
    explicit Missing(std::string what);
    const char* what() const noexcept override { return message.c_str(); }
    const std::string& place() const { return callers; }  // return addresses, for addr2line

private:
    std::string message, callers;
};
[[noreturn]] void throwMissing(const char* what);
[[noreturn]] void throwPastEnd(long index, long size);

// An object or component that knows when it is gone, and then reads as empty.
template <class T>
class Ref {
public:
    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}
    Ref(T& target) : Ref(&target) {}
    Ref(T* pointer) {
        if (!pointer || !pointer->alive()) return;
        target = pointer;
        life = &pointer->lifeNumber();
        born = *life;
    }

    explicit operator bool() const { return life && *life == born; }
    T* get() const { return *this ? target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!*this) throwMissing(life ? "the object is gone" : "an empty reference");
        return *target;
    }
    bool operator==(const Ref& other) const { return get() == other.get(); }

private:
    T* target = nullptr;
    const uint32_t* life = nullptr;
    uint32_t born = 0;
};

class Object;
using Obj = Ref<Object>;

// A vector counted in ints whose [] is checked.
template <class T>
class List : public std::vector<T> {
    using Base = std::vector<T>;

public:
    using Base::Base;
    int size() const { return static_cast<int>(Base::size()); }
    typename Base::reference operator[](int i) { return Base::operator[](checked(i)); }
    typename Base::const_reference operator[](int i) const { return Base::operator[](checked(i)); }
    typename Base::reference back() { return (*this)[size() - 1]; }
    typename Base::const_reference back() const { return (*this)[size() - 1]; }
    void add(T item) { this->push_back(std::move(item)); }
    void removeAt(int i) { this->erase(this->begin() + checked(i)); }
    int indexOf(const T& item) const {
        const auto found = std::find(this->begin(), this->end(), item);
        return found == this->end() ? -1 : static_cast<int>(found - this->begin());
    }
    bool contains(const T& item) const { return indexOf(item) >= 0; }
    void remove(const T& item) {
        if (const int i = indexOf(item); i >= 0) removeAt(i);
    }

private:
    int checked(int i) const {
        if (static_cast<size_t>(i) >= Base::size()) throwPastEnd(i, size());
        return i;
    }
};

}  // namespace engine
