/*
 * Finished trees are made, changed by key and turned into bytes and back here. Encoding walks a
 * tree depth first, gives every distinct text and every distinct node record a number, and writes
 * the header once the totals are known; decoding lets the engine's reader parse the bytes and
 * rebuilds the nodes from it. File names and complaints sit in tables for the whole process,
 * behind one mutex, so any thread may add to them.
 */
#include "tools/baker/tree.h"

#include <charconv>
#include <memory_resource>
#include <mutex>
#include <set>
#include <stdexcept>
#include <unordered_map>

namespace baker {
namespace {

std::mutex guard;
// Nothing is taken out of fileNames, and a std::set does not move its elements, so the pointers
// handed out in a Place stay good.
std::set<std::string> fileNames, complaintLines;

void append(std::string& bytes, size_t number) {
    const auto word = static_cast<uint32_t>(number);
    bytes.append(reinterpret_cast<const char*>(&word), sizeof word);
}

// Good for one tree: the numbers count up over the object's whole life. The keys in `texts` are
// views into the nodes, so the tree must outlive the encoder.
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
    size_t store(std::string_view text) {
        if (const auto known = texts.find(text); known != texts.end()) return known->second;
        append(textBytes, text.size());
        textBytes += text;
        return texts.emplace(text, texts.size()).first->second;
    }

    // A record is 32-bit words: kind, file text, line, then a text number or an item count, then a
    // key and a node number for each item. A map with two items takes 4 + 2 * 2 = 8 words. Items
    // are stored before their parent's record is complete, so the root gets the highest number.
    size_t store(const Node& node) {
        const size_t start = open.size();
        append(open, static_cast<size_t>(node.kind));
        append(open, store(node.place.file ? std::string_view(*node.place.file) : ""));
        append(open, node.place.line);
        append(open, node.isValue() ? store(node.text) : node.items.size());
        for (const auto& [key, item] : node.items) {
            append(open, store(key));
            append(open, storeOnce(item));
        }
        const std::string_view record = std::string_view(open).substr(start);
        auto entry = records.find(record);
        if (entry == records.end()) {
            // `record` points into `open`, which is cut back below, so the key needs a copy that
            // stays.
            char* const copy = static_cast<char*>(arena.allocate(record.size(), 1));
            entry = records.emplace(std::string_view(copy, record.copy(copy, record.size())), records.size()).first;
            nodeBytes += record;
            itemCount += node.items.size();
        }
        open.resize(start);
        return entry->second;
    }

    // A tree with a single owner cannot turn up twice in the walk, so only shared ones are worth
    // remembering.
    size_t storeOnce(const Tree& tree) {
        if (tree.use_count() == 1) return store(*tree);
        if (const auto known = visited.find(tree.get()); known != visited.end()) return known->second;
        const size_t number = store(*tree);
        return visited[tree.get()] = number;
    }

    // Declared before the maps that allocate from it, so that it is destroyed after them.
    std::pmr::monotonic_buffer_resource arena;
    std::pmr::unordered_map<std::string_view, size_t> texts{&arena}, records{&arena};
    std::pmr::unordered_map<const Node*, size_t> visited{&arena};
    std::string open;  // the unfinished records, from the root down to the node at hand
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

// Equal names yield the same pointer, because insert returns the entry already there.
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

// A known key keeps its position; a new one goes to the end.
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

// Seven significant digits: 0.1 becomes "0.1" and 1234567.8 becomes "1234568".
Tree numberTree(double number, Place place) {
    char text[32];
    return textTree({text, std::to_chars(text, text + sizeof text, number, std::chars_format::general, 7).ptr}, place);
}

Tree numbersTree(std::initializer_list<double> numbers) {
    Node list = listAt();
    for (double number : numbers) list.add(numberTree(number));
    return finish(std::move(list));
}

std::string encode(const Node& root) { return Encoder().encode(root); }

// Only runtime errors count as damage; other exceptions pass through.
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
