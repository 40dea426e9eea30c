#include "tests/benches/crowds.h"
#include "tests/benches/walk.h"
#include "tests/benches/window.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <iostream>

int main(int count, char** arguments) {
    const std::string word = count > 1 ? arguments[1] : "";
    if (word == "walk") return tests::benchWalk(count > 2 && arguments[2] == std::string("--window")) ? 0 : 1;
    if (word == "window") return tests::benchWindow() ? 0 : 1;
    if (word == "heavy" || word == "load") {
        const int objects = count > 2 ? std::atoi(arguments[2]) : 3000;
        if (objects < 100) {
            std::cerr << "bench " << word << " takes a number of objects, 100 or more\n";
            return 2;
        }
        (word == "heavy" ? tests::benchHeavy : tests::benchLoad)(objects);
        return 0;
    }
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 2;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
