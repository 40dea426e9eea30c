#include "tools/baker/tree.h"

#include <cstdio>
#include <mutex>
#include <set>
#include <stdexcept>
#include <unordered_map>

namespace baker {
namespace {

std::mutex guard;
std::set<std::string> fileNames, complaintLines;

void append(std::string& bytes, size_t number) {
    const auto word = static_cast<uint32_t>(number);
    bytes.append(reinterpret_cast<const char*>(&word), sizeof word);
}

class Encoder {
public:
    std::string encode(const Node& root) {
        store(root);
        std::string bytes;
        for (size_t word : {size_t{engine::DataFile::magic}, texts.size(), records.size(), itemCount})
            append(bytes, word);
        return bytes + textBytes + nodeBytes;
    }

private:
    size_t store(const std::string& text) {
        const auto [entry, isNew] = texts.try_emplace(text, texts.size());
        if (isNew) {
            append(textBytes, text.size());
            textBytes += text;
        }
        return entry->second;
    }

    size_t store(const Node& node) {
        if (const auto known = visited.find(&node); known != visited.end()) return known->second;
        std::string record;
        append(record, static_cast<size_t>(node.kind));
        append(record, node.place.file ? store(*node.place.file) : store(std::string()));
        append(record, node.place.line);
        append(record, node.isValue() ? store(node.text) : node.items.size());
        for (const auto& [key, item] : node.items) {
            append(record, store(key));
            append(record, store(*item));
        }
        const auto [entry, isNew] = records.try_emplace(record, records.size());
        if (isNew) {
            nodeBytes += record;
            itemCount += node.items.size();
        }
        return visited[&node] = entry->second;
    }

    std::unordered_map<std::string, size_t> texts, records;
    std::unordered_map<const Node*, size_t> visited;
    std::string textBytes, nodeBytes;
    size_t itemCount = 0;
};

// `previous` spares looking up the file's name for every node.
Tree treeOf(engine::Data data, Place& previous) {
    const engine::Data::Node& stored = *data.identity();
    if (!previous.file || *previous.file != *stored.file) previous = Place::in(*stored.file);
    Node node{data.kind(), {previous.file, stored.line}, data.text(), {}};
    node.items.reserve(data.size());
    for (int i = 0; i < data.size(); ++i) node.items.emplace_back(data.keyAt(i), treeOf(data[i], previous));
    return finish(std::move(node));
}

}  // namespace

Place Place::in(const std::string& file, int line) {
    const std::lock_guard lock(guard);
    return {&*fileNames.insert(file).first, line};
}

std::string Place::text() const { return file ? *file + ":" + std::to_string(line) : "content"; }

Tree Node::get(std::string_view key) const {
    for (const auto& [name, item] : items)
        if (name == key) return item;
    return nullptr;
}

void Node::set(const std::string& key, Tree value) {
    for (auto& [name, item] : items) {
        if (name != key) continue;
        item = std::move(value);
        return;
    }
    items.emplace_back(key, std::move(value));
}

void Node::erase(std::string_view key) {
    std::erase_if(items, [key](const auto& item) { return item.first == key; });
}

double Node::number(double fallback) const {
    engine::parseNumber(text, fallback);
    return fallback;
}

Tree numberTree(double number, Place place) {
    char text[32];
    std::snprintf(text, sizeof text, "%.7g", number);
    return textTree(text, place);
}

Tree numbersTree(std::initializer_list<double> numbers) {
    Node list = listAt();
    for (double number : numbers) list.add(numberTree(number));
    return finish(std::move(list));
}

std::string encode(const Tree& root) { return Encoder().encode(*root); }

Tree decode(std::string_view bytes) {
    if (bytes.empty()) return nullptr;
    try {
        Place previous;
        return treeOf(engine::DataFile(bytes).root(), previous);
    } catch (const std::runtime_error&) {
        return nullptr;
    }
}

void complain(Place place, const std::string& what) { complain(place.text() + ": " + what); }

void complain(const std::string& line) {
    const std::lock_guard lock(guard);
    complaintLines.insert(line);
}

std::vector<std::string> complaints() {
    const std::lock_guard lock(guard);
    return {complaintLines.begin(), complaintLines.end()};
}

}  // namespace baker
