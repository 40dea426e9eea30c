#pragma once

#include "engine/content/datafile.h"

#include <initializer_list>

namespace baker {

using Kind = engine::Data::Kind;

struct Place {
    const std::string* file = nullptr;
    int line = 0;
    static Place in(const std::string& file, int line = 1);
    std::string text() const;
};

// A piece of content while it is being baked. Finished trees are shared and never changed.
struct Node;
using Tree = std::shared_ptr<const Node>;

struct Node {
    Kind kind = Kind::nothing;
    Place place;
    std::string text;
    std::vector<std::pair<std::string, Tree>> items;  // a list's keys are empty

    bool isValue() const { return kind == Kind::value; }
    bool isList() const { return kind == Kind::list; }
    bool isMap() const { return kind == Kind::map; }
    bool isNull() const { return kind == Kind::nothing; }
    Tree get(std::string_view key) const;  // empty when missing; `~` is a tree that isNull
    void set(const std::string& key, Tree value);
    void erase(std::string_view key);
    void add(Tree item) { items.emplace_back(std::string(), std::move(item)); }
    double number(double fallback = 0) const;
};

inline Node mapAt(Place place = {}) { return {Kind::map, place, {}, {}}; }
inline Node listAt(Place place = {}) { return {Kind::list, place, {}, {}}; }
inline Tree finish(Node node) { return std::make_shared<const Node>(std::move(node)); }
inline Tree textTree(std::string text, Place place = {}) { return finish({Kind::value, place, std::move(text), {}}); }
Tree numberTree(double number, Place place = {});
Tree numbersTree(std::initializer_list<double> numbers);

// The format of engine::DataFile. decode gives an empty tree for damaged bytes.
std::string encode(const Node& root);
inline std::string encode(const Tree& root) { return encode(*root); }
Tree decode(std::string_view bytes);

// Mistakes in the content. Baking goes on after them; any thread may add one.
void complain(Place place, const std::string& what);
void complain(const std::string& line);
std::vector<std::string> complaints();  // each once, sorted

}  // namespace baker
