#include "engine/drawing/pages.h"

#include "tests/support/smallbattle.h"

#include <gtest/gtest.h>

#include <map>

namespace tests {
namespace {

// A card that counts the rows it is given.
struct Card final : PageKeeper {
    std::map<const Image*, int> rows;
    Drawing drawing{.keeper = this, .moreWillFollow = true};

    ~Card() {
        Drawing plain;
        Pages::beforePicture(plain);
    }
    void keep(const Image& page, int firstRow, int count, const uint32_t*) override {
        EXPECT_EQ(firstRow, rows[&page]);
        rows[&page] += count;
    }
    void drop(const Image& page) override { EXPECT_EQ(rows.erase(&page), 1u); }
    void draw() { drawWorld(drawing, 1280, 720); }
};

int pageOf(const std::string& key) {
    for (std::vector<Data> left{Content::templates()[key]}; !left.empty(); left.erase(left.begin())) {
        const Data object = left.front();
        if (const Data page = Content::pictures()[object["art"].whole(-1)]["page"]) return page.whole();
        for (const Data part : object["parts"]) left.push_back(part);
    }
    throw Missing(key + " shows nothing");
}

bool isHeld(const std::string& key) {
    const size_t before = Pages::bytesHeld();
    Pages::numbered(pageOf(key));
    return Pages::bytesHeld() == before;
}

TEST(Pages, ABattleHoldsItsOwnSkinAndTheNextSceneLetsGoOfIt) {
    Card card;
    SmallBattle player(7, 0, 0, "set vorlskinchoosen[0] 2");
    card.draw();
    EXPECT_TRUE(isHeld("ragezillahead3"));
    EXPECT_FALSE(isHeld("ragezillahead5"));
    for (const auto& [page, rows] : card.rows) EXPECT_TRUE(rows == page->height && page->pixels.empty());

    player.open("examples");
    card.draw();
    EXPECT_FALSE(isHeld("ragezillahead3"));
}

TEST(Pages, WhatComesIntoBeingIsReadAheadAndLetGoSoonAfterItsEnd) {
    Card card;
    Player player;
    player.open("examples");
    card.draw();
    Object& head = spawn(Template::named("ragezillahead7"), {500, 0});
    for (int picture = 0; picture < 60; ++picture) card.draw();
    EXPECT_TRUE(isHeld("ragezillahead7"));

    head.destroy();
    player.step();
    for (int picture = 0; picture < 400; ++picture) card.draw();
    EXPECT_FALSE(isHeld("ragezillahead7"));
}

}  // namespace
}  // namespace tests
