#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The beast's slab: one or two stones are roped down on a glyph, and the others must be turned to it.
// Lightning strikes whoever has lost.
class SymbolPuzzle : public Component {
public:
    static constexpr int glyphs = 8;

    NEEDED_PART(mcboss4puzzlemader);
    PARTS(mcboss4puzzlelist);
    FIELD(int, boss4puzzleanswer, 0);
    FIELD(int, boss4puzzleindexphase, -1);  // 0 the answer is due, 1 to 3 another tile

    static int glyphOf(const Object& tile);
    static bool isRoped(const Object& tile);

    void goboss4ultimate();
    void showboss4puzzle();
    void reveal();
    void cekpuzzle4completed();
    void boss4puzzledone(bool success);
    void clearTiles();
    static void punish(bool success);
    static void boss4punishnow();

private:
    void revealAnswer();
    void revealAnother();
    void ask();
    List<Obj> unseenTiles() const;

    float revealTime = 0;
};

}  // namespace battle
