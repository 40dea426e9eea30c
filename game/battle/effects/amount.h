#pragma once

#include "engine/engine.h"

namespace battle {

// A number of the effects table that is drawn anew each time: "0.20..0.39", "3.000..6.499/q", "jum*q/10".
// A range is drawn in steps of its last digit, both ends included.
class Amount {
public:
    Amount() = default;
    explicit Amount(std::string_view text);

    explicit operator bool() const { return !terms.empty(); }
    const std::string& fault() const { return wrong; }  // empty when the text was good
    float draw(int q = 1, int jum = 1) const;

private:
    struct Term {
        enum Kind { range, quality, given } kind = range;
        bool divides = false;
        int low = 0, high = 0;  // in steps
        int stepsPerUnit = 1;
    };
    void readTerm(std::string_view text, bool divides);

    std::vector<Term> terms;
    bool eitherSign = false;
    std::string wrong;
};

// For a cell that is read now and then. One that is left out is 0.
inline float drawAmount(Data cell) { return cell ? Amount(cell.text()).draw() : 0; }
void checkAmount(Check& check, Data cell);

// Draws from first to last, both included, the way most places, speeds and times are given.
inline float hundredths(int first, int last) { return Random::between(first, last) / 100.f; }
inline float thousandths(int first, int last) { return Random::between(first, last) / 1000.f; }

}  // namespace battle
