#include "engine/drawing/fonts.h"
#include "tests/support/stage.h"

#include <gtest/gtest.h>

namespace tests {
namespace {

// The label's letters; those that a mark has coloured are followed by their colour's initial.
std::string shown(const std::string& text) {
    Label label;
    label.setText(text);
    std::string letters;
    for (const TextLayout::Letter& letter : TextLayout::of(label).letters) {
        letters += static_cast<char>(letter.code);
        if (letter.coloured) letters += letter.color == Color::yellow ? "Y" : letter.color == Color::red ? "R" : "?";
    }
    return letters;
}

TEST(Labels, ColourMarksNestCrossLinesAndAreTextWhenWrong) {
    Stage stage;
    EXPECT_EQ(shown("a<color=yellow>b\n<color=#ff0000>c</color>d</color>e"), "abYcRdYe");
    for (const char* wrong : {"<color=yellow>a", "a</color>", "<color=plaid>a</color>", "<b>a</b>", "a<color="})
        EXPECT_EQ(shown(wrong), wrong);
    EXPECT_EQ(firstCharacters("Größe", 4), "Größ");
    EXPECT_EQ(characterCount("Größe"), 5);
}

TEST(Labels, ABoxWrapsAndItsHeightShrinks) {
    Stage stage;
    Label label;
    label.setText("a giant beast enjoys itself in a toy-bright city");
    label.box = {200, 0};
    EXPECT_LE(TextLayout::of(label).extent.x, 200);
    EXPECT_GT(TextLayout::of(label).extent.y, 60);
    label.box = {200, 40};
    EXPECT_LE(TextLayout::of(label).extent.x, 200);
    EXPECT_LE(TextLayout::of(label).extent.y, 40);
    EXPECT_GT(TextLayout::of(label).size, 12);
}

TEST(Labels, ACentredTextLeavesNoSingleWordForItsLastLine) {
    Stage stage;
    Label label;
    label.setText("a giant beast enjoys itself a lot");
    const auto lastLine = [&label] {
        const std::vector<TextLayout::Letter>& letters = TextLayout::of(label).letters;
        return std::ranges::count_if(letters, [&](const auto& letter) { return letter.pen.y == letters.back().pen.y; });
    };
    const float wholeWidth = TextLayout::of(label).extent.x;
    label.box = {wholeWidth * 0.95f, 0};
    EXPECT_GT(lastLine(), 10);
    label.align = Label::Align::start;
    EXPECT_EQ(lastLine(), 3);
}

TEST(Labels, WhatANumberCountsStaysWithIt) {
    Stage stage;
    Label label;
    for (const auto& [text, counted] :
         {std::pair{"bites 20 % more", U'%'}, {"throws 20 rocks more", U'k'}, {"gana 20 de oro", U'r'}}) {
        label.setText(text);
        for (label.box = {60, 0}; label.box.x < 400; label.box.x += 5) {
            const std::vector<TextLayout::Letter>& letters = TextLayout::of(label).letters;
            const auto lineOf = [&](char32_t code) {
                return std::ranges::find(letters, code, &TextLayout::Letter::code)->pen.y;
            };
            EXPECT_EQ(lineOf(counted), lineOf(U'0')) << text << " in " << label.box.x;
        }
    }
}

// Each dot is told from the others by its red.
Object& dot(int number, const char* layer, int order, float z) {
    Object& object = spawn(Template::named("exampledot"), {0, 0, z});
    object.sprite().color.r = static_cast<float>(number) / 8;
    object.setSortingLayer(layer);
    object.setOrder(order);
    return object;
}

List<int> dotsBackToFront() {
    Drawing drawing;
    drawWorld(drawing, 1280, 720);
    List<int> numbers;
    for (const Patch& patch : drawing.patches) numbers.add(static_cast<int>(patch.color.r * 8));
    return numbers;
}

TEST(Drawing, SortsByLayerOrderDepthAndTreeAndLeavesOutTheUnseen) {
    Stage stage;
    dot(5, "before faces", -20000, 0);
    dot(4, "default", 20000, 9);
    dot(2, "default", 0, 0);
    dot(3, "default", 0, 0);
    dot(1, "default", 0, 1);
    dot(6, "ui", 0, 0).sprite().visible = false;
    dot(7, "ui", 0, 0).hide();
    EXPECT_EQ(dotsBackToFront(), List<int>()) << "none has started";
    stage.step();
    EXPECT_EQ(dotsBackToFront(), (List<int>{1, 2, 3, 4, 5}));
}

}  // namespace
}  // namespace tests
