// Each entry of tests/wrongdata/*.yaml is one mistake: {file, find, replace, says}. Without `find` the
// text is added at the end of the file, which may be a new one. The bake must refuse it in those words.
#include "tests/support/scratch.h"

#include <gtest/gtest.h>

#include <atomic>
#include <future>
#include <sstream>
#include <thread>

namespace tests {
namespace {

const fs::path source = VORL_SOURCE_DIR, mistakeFolder = source / "tests/wrongdata";

// The game's content with one file changed. Only that file's folder is more than a link.
void writeContent(const Scratch& scratch, const fs::path& changed, const std::string& text) {
    for (const auto& entry : fs::directory_iterator(source / "content")) {
        const fs::path name = entry.path().filename(), target = scratch.folder / "content" / name;
        if (name != *changed.begin()) fs::create_symlink(entry.path(), target);
        else fs::copy(entry.path(), target, fs::copy_options::recursive);
    }
    fs::remove(scratch.folder / "content" / changed);
    scratch.write("content" / changed, text);
}

bool namesFileAndLine(const std::string& line) {
    const size_t colon = line.find(':');
    return colon != std::string::npos && line.find('.') < colon && line[colon + 1] >= '1' && line[colon + 1] <= '9';
}

// Empty when the mistake is refused as it should be.
std::string whyNotRefused(engine::Data mistake) {
    const std::string &file = mistake["file"].text(), &find = mistake["find"].text(), &says = mistake["says"].text();
    std::string text = Scratch::read(source / "content" / file);
    const size_t at = find.empty() ? text.size() : text.find(find);
    if (file.empty() || says.empty()) return "`file` and `says` are needed";
    if (at == std::string::npos) return file + " does not contain \"" + find + "\"";

    const Scratch scratch;
    writeContent(scratch, file, text.replace(at, find.size(), mistake["replace"].text()));
    const Outcome outcome = scratch.bake(
        {"--data-only", "--cache", source / "build/cache", "--checker", Scratch::program("vorl"), "--code", source});
    std::istringstream lines(outcome.output);
    for (std::string line; std::getline(lines, line);)
        if (outcome.status == 1 && line.find(says) != std::string::npos && namesFileAndLine(line)) return "";
    return "no refusal with file, line and \"" + says + "\"; status " + std::to_string(outcome.status) + "\n" +
           outcome.output.substr(0, 1000);
}

class WrongData : public testing::TestWithParam<std::string> {};

TEST_P(WrongData, IsRefused) {
    const Scratch list;
    list.write("content/tables/mistakes.yaml", Scratch::read(mistakeFolder / (GetParam() + ".yaml")));
    const Outcome read = list.bake({"--data-only"});
    ASSERT_EQ(read.status, 0) << read.output;
    const engine::Data mistakes = list.baked()["tables"]["mistakes"];
    ASSERT_GT(mistakes.size(), 0);

    std::vector<std::string> answers(mistakes.size());
    std::atomic<int> next = 0;
    std::vector<std::future<void>> workers(std::max(1u, std::thread::hardware_concurrency()));
    for (auto& worker : workers) {
        worker = std::async(std::launch::async, [&] {
            for (int i = next++; i < mistakes.size(); i = next++) answers[i] = whyNotRefused(mistakes[i]);
        });
    }
    for (auto& worker : workers) worker.get();
    for (int i = 0; i < mistakes.size(); ++i)
        EXPECT_TRUE(answers[i].empty()) << "mistake " << i + 1 << " of " << GetParam() << ".yaml: " << answers[i];
}

INSTANTIATE_TEST_SUITE_P(Content, WrongData, testing::ValuesIn(namesIn(mistakeFolder, ".yaml")),
                         [](const auto& file) { return caseName(file.param); });

}  // namespace
}  // namespace tests
