#include "engine/content/datafile.h"
#include "tests/support/scratch.h"

#include <gtest/gtest.h>
#include <zstd.h>

namespace tests {
namespace {

using engine::Data;

std::string written(Data data) {
    if (!data.isList() && !data.isMap()) return data.text();
    std::string text;
    for (const auto& [key, item] : data.entries())
        text += (text.empty() ? "" : ", ") + (data.isMap() ? key + ": " : "") + written(item);
    return data.isMap() ? "{" + text + "}" : "[" + text + "]";
}

class Baker : public testing::Test {
protected:
    void draw(const std::string& name, const std::string& attributes, const std::string& shapes) {
        scratch.write("content/art/" + name + ".svg",
                      "<svg xmlns='http://www.w3.org/2000/svg' " + attributes + ">\n" + shapes + "</svg>");
    }
    void drawFlag() {
        draw("a/flag", "width='40' height='20'",
             "<rect width='20' height='20' fill='#FF0000'/><rect x='20' width='20' height='20' fill='#00f'/>");
    }
    Data bake(const std::string& templates, int status = 0) {
        scratch.write("content/templates/t.yaml", templates);
        outcome = scratch.bake({});
        EXPECT_EQ(outcome.status, status) << outcome.output;
        content = scratch.baked();
        return content["templates"];
    }
    Data picture(Data number) const { return content["pictures"][number.whole(-1)]; }

    // "rrggbbaa" at so many pixels of the page from the picture's upper left.
    std::string pixel(Data number, int x, int y) const {
        const Data shown = picture(number);
        const Data page = content["pages"][shown["page"].whole(-1)];
        const std::string packed = Scratch::read(scratch.folder / "out" / page["file"].text());
        const int width = page["size"][0].whole();
        std::vector<uint8_t> pixels(4ul * width * page["size"][1].whole());
        if (!page || ZSTD_decompress(pixels.data(), pixels.size(), packed.data(), packed.size()) != pixels.size())
            return "no page";
        const uint8_t* bytes =
            &pixels.at(4ul * ((shown["rect"][1].whole() + y) * width + shown["rect"][0].whole() + x));
        char text[9];
        std::snprintf(text, sizeof text, "%02x%02x%02x%02x", bytes[0], bytes[1], bytes[2], bytes[3]);
        return text;
    }

    Scratch scratch;
    Outcome outcome;
    Data content;
};

TEST_F(Baker, LikeMergesDeeply) {
    scratch.write("content/clips/c.yaml", "hop: {length: 1, tracks: {y: {0: 0, 0.5: 1}}, events: {0.30: a, 0.1: b}}");
    const Data baked = bake(R"(
base: {name: mcbase, abstract: true, at: [1, 2, 3], script: {a: 1, b: 2}, parts: {p: {order: 1}, q: {}}}
variant: {like: base, at: [4, 5], script: {b: ~, c: 3}, parts: {r: ~, q: ~, p: {like: lit}}}
lit: {like: plain, lit: true}
high: {like: plain, order: 9}
plain: {lit: false, order: 0}
both: {like: [lit, high]}
hopper: {states: {1: {clip: hop, events: {0.3: c}, tracks: {x: 2, y: {0: 1, 0.2: 0}}}}}
)");
    EXPECT_EQ(written(baked["variant"]),
              "{at: [4, 5], script: {a: 1, c: 3}, parts: {p: {order: 0, lit: true}, r: {}}}");
    EXPECT_EQ(written(baked["both"]), "{lit: true, order: 9}");
    EXPECT_EQ(written(baked["hopper"]["states"]["1"]),
              "{length: 1, tracks: {x: {0: 2}, y: {0: 1, 0.2: 0}}, events: {0.1: b, 0.30: c}}");
    EXPECT_EQ(baked["variant"]["script"]["a"].where(), "content/templates/t.yaml:2");
}

TEST_F(Baker, ScenesContinueOverFilesAndNumbersPlaceTexts) {
    scratch.write("content/scenes/main-menu/a.yaml", "MADER: {script: {a: 1}}\nmcbox: {like: box}");
    scratch.write("content/scenes/main-menu/b.yaml", "MADER: {script: {b: 2}}");
    scratch.write("content/texts/words.tsv", "number\ten\tid\tes\tfr\tde\n2\ta\\nb\tb\tc\td\te\n");
    bake("box: {order: 2}");
    EXPECT_EQ(written(content["scenes"]), "{main menu: {parts: {MADER: {script: {a: 1, b: 2}}, mcbox: {order: 2}}}}");
    EXPECT_EQ(written(content["texts"]["words"]), "[[-, -, -, -, -], [a\nb, b, c, d, e]]");
}

TEST_F(Baker, PalettesSwapAtOnceAndReachPartsTracksAndWhatWasInherited) {
    drawFlag();
    const Data baked = bake(R"(
swapped:
  palette: {"#ff0000": "#0000ff", "#0000FF": "#ff0000"}
  parts: {p: {frames: [a/flag]}}
  states: {0: {tracks: {p.art: a/flag}}}
green: {art: a/flag, palette: {"#ff0000": "#00ff00"}}
yellow: {like: green, palette: {"#00ff00": "#ffff00"}}
)");
    const Data part = baked["swapped"]["parts"]["p"]["art"];
    EXPECT_EQ(pixel(part, 5, 5) + pixel(part, 55, 5), "0000ffffff0000ff");
    EXPECT_EQ(baked["swapped"]["states"]["0"]["tracks"]["p.art"]["0"].text(), part.text());
    EXPECT_EQ(pixel(baked["yellow"]["art"], 5, 5), "ffff00ff");
    EXPECT_EQ(pixel(part, -2, -2), "0000ffff") << "the padding repeats the edge";
}

TEST_F(Baker, PicturesAreTrimmedAroundTheirPivot) {
    draw("a/dot", "width='200' height='100' viewBox='-100 -50 200 100' data-pivot='20 30'",
         "<circle cx='20' r='30' fill='#fff' opacity='.5'/>");
    const Data baked = bake("dot: {art: a/dot}\nrig: {size: [80, 40]}");
    const Data dot = picture(baked["dot"]["art"]);
    EXPECT_EQ(written(dot["size"]) + written(dot["pivot"]), "[200, 100][0.6, 0.2]");
    const float edges[] = {-0.3f, 0, 0.3f, 0.6f};
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(dot["box"][i].number(), edges[i], 0.011);
    EXPECT_EQ(dot["outline"].size(), 10);
    for (const Data point : dot["outline"])
        EXPECT_NEAR((point.point().xy() - engine::Vec2{0, 0.3f}).length(), 0.3, 0.011);
    EXPECT_EQ(pixel(baked["dot"]["art"], 45, 45), "80808080") << "premultiplied";
    EXPECT_FALSE(picture(baked["rig"]["art"])["page"]);
}

TEST_F(Baker, OnlySlicedPartsAndFramesKeepTheirSizeThroughTracks) {
    drawFlag();
    const Data baked = bake(R"(
stretched: {art: a/flag, size: [400, 60], states: {0: {tracks: {art: a/flag}}}}
sliced: {like: stretched, slice: 8}
book: {size: [10, 10], frames: [a/flag, {art: a/flag, size: [30, 30]}]}
)");
    const auto sizeIn = [&](const char* key, const char* state) {
        return written(picture(baked[key]["states"][state]["tracks"]["art"]["0"])["size"]);
    };
    EXPECT_EQ(sizeIn("stretched", "0"), "[40, 20]");
    EXPECT_EQ(sizeIn("sliced", "0"), "[400, 60]");
    EXPECT_EQ(sizeIn("book", "0") + sizeIn("book", "1"), "[10, 10][30, 30]");
}

TEST_F(Baker, AChangedDrawingIsMadeAnewAndMistakesAreToldEachTime) {
    drawFlag();
    draw("b/torn", "width='9' height='9'", "\n<g>");
    const std::string templates = "flag: {art: a/flag}\nslip: {at: [1}\ntorn: {art: b/torn}";
    EXPECT_EQ(pixel(bake(templates, 1)["flag"]["art"], 5, 5), "ff0000ff");

    draw("a/flag", "width='40' height='20'", "<rect width='40' height='20' fill='#00ff00'/>");
    EXPECT_EQ(pixel(bake(templates, 1)["flag"]["art"], 5, 5), "00ff00ff");
    EXPECT_NE(outcome.output.find("content/templates/t.yaml:2: not YAML"), std::string::npos) << outcome.output;
    EXPECT_NE(outcome.output.find("content/art/b/torn.svg:3: a broken drawing"), std::string::npos) << outcome.output;
}

TEST_F(Baker, OnlySmallPicturesOfOneFolderAndOneLookShareAPage) {
    drawFlag();
    draw("b/flag", "width='9' height='9'", "<rect width='9' height='9'/>");
    const Data baked = bake(R"(
flag: {art: a/flag}
small: {art: a/flag, size: [30, 30]}
large: {art: a/flag, size: [400, 300]}
skin: {art: a/flag, palette: {"#ff0000": "#00ff00"}}
foreign: {art: b/flag}
)");
    const auto pageOf = [&](const char* key) { return picture(baked[key]["art"])["page"].whole(-1); };
    EXPECT_EQ(pageOf("small"), pageOf("flag"));
    for (const char* key : {"large", "skin", "foreign"}) EXPECT_NE(pageOf(key), pageOf("flag")) << key;
    EXPECT_EQ(pixel(baked["large"]["art"], 599, 449), "0000ffff");
}

TEST_F(Baker, StopsWithoutItsFontsAndCopiesTheirLicences) {
    scratch.write("content/licences/font.txt", "free");
    scratch.write("fonts.conf",
                  "<fontconfig><cachedir>" + (scratch.folder / "fc").string() + "</cachedir></fontconfig>");
    setenv("FONTCONFIG_FILE", (scratch.folder / "fonts.conf").c_str(), 1);
    outcome = scratch.bake();
    unsetenv("FONTCONFIG_FILE");
    EXPECT_EQ(outcome.status, 2);
    EXPECT_NE(outcome.output.find("the font Lato-Bold is not installed"), std::string::npos) << outcome.output;

    bake("a: {}");
    EXPECT_EQ(Scratch::read(scratch.folder / "out/licences/font.txt"), "free");
}

TEST_F(Baker, AClipOfAnotherRateThanTheGamesIsRefused) {
    scratch.write("content/sound/render-sounds", R"(
import subprocess, sys
for name, rate in ("tape", "48000"), ("ours", "44100"):
    subprocess.run(["sox", "-r", rate, "-n", f"{sys.argv[1]}/{name}.ogg", "synth", "0.5", "sine", "440"], check=True)
)");
    bake("a: {}", 1);
    EXPECT_NE(outcome.output.find("tape.ogg: at 48000 Hz"), std::string::npos) << outcome.output;
    EXPECT_EQ(outcome.output.find("ours.ogg"), std::string::npos) << outcome.output;
    EXPECT_NEAR(content["sounds"]["ours"].number(), 0.5, 0.001);
}

TEST_F(Baker, TheRendererKeepsToTheJobsAndItsCountIsNotLogged) {
    scratch.write("content/sound/render-sounds", R"(
import sys, time
time.sleep(0.2)
print("Rendering 1 of 2 sounds", flush=True)
sys.exit(" ".join(sys.argv[2:]))
)");
    setenv("TERM", "xterm", 1);
    outcome = scratch.bake({"--jobs", "3"});
    EXPECT_EQ(outcome.status, 1);
    EXPECT_EQ(outcome.output, "--jobs 3\ncontent/sound/render-sounds:1: not all sounds could be rendered\n");
}

TEST_F(Baker, ACutFileIsRefusedAtEveryLength) {
    bake("a: {at: [1, 2], parts: {b: {}}}");
    const std::string bytes = Scratch::read(scratch.folder / "out/content.bin");
    for (size_t length = 0; length < bytes.size(); ++length)
        EXPECT_THROW(engine::DataFile(bytes.substr(0, length)), std::runtime_error) << length;
}

}  // namespace
}  // namespace tests
