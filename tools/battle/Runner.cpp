// Fights a battle from a file and tells its course.
#include "battle/BattleInputJson.h"
#include "battle/BattleTrace.h"

#include <fstream>
#include <iostream>
#include <iterator>
#include <string>

namespace {

constexpr const char* Usage = R"(battle FILE [--trace] [--now DATE] [--live [THREADS]]
  Fights the battle of an input file and prints how it ended.
  --trace   prints its course as well, once a second of battle time
  --now     the date that special defences ask for, such as 2020-01-01T00:00:00Z
  --live    places the troops while the battle runs, on so many threads; the result is the same
)";

// The initial values hold for options that are not given. Zero threads means that the battle is
// not fought live.
struct Arguments {
    std::string File;
    Palvo::Battle::TraceLength Length = Palvo::Battle::TraceLength::End;
    Palvo::DateTime Now{2020, 1, 1};
    int Threads = 0;
};

// Reads the texts from left to right, options and file in any order. On false, arguments may be
// half filled, so the caller must not use them.
bool TryParse(int count, char** texts, Arguments& arguments) {
    for (int i = 1; i < count; ++i) {
        const std::string text = texts[i];
        if (text == "--trace") {
            arguments.Length = Palvo::Battle::TraceLength::Full;
        } else if (text == "--now") {
            // Steps on to the date first; the test against count comes before the read, so a --now
            // at the end is refused.
            if (++i == count || !Palvo::DateTime::TryParse(texts[i], arguments.Now)) return false;
        } else if (text == "--live") {
            // The number is optional: "--live 4 x.json" takes 4 threads, "--live x.json" leaves
            // the file name alone and takes 2.
            const bool isCounted = i + 1 < count && std::isdigit(texts[i + 1][0]);
            arguments.Threads = isCounted ? std::stoi(texts[++i]) : 2;
        } else if (arguments.File.empty() && text[0] != '-') {
            // Only the first plain text is the file; a second one falls through to the refusal.
            arguments.File = text;
        } else {
            return false;
        }
    }
    return !arguments.File.empty();
}

} // namespace

int main(int count, char** texts) {
    Arguments arguments;
    if (!TryParse(count, texts, arguments)) {
        std::cerr << Usage;
        // 2 stands for wrong arguments, 1 for a file that cannot be read or a battle that throws.
        return 2;
    }
    std::ifstream file(arguments.File, std::ios::binary);
    if (!file) {
        std::cerr << "Cannot read " << arguments.File << '\n';
        return 1;
    }
    try {
        using namespace Palvo::Battle;
        const BattleInput input = ReadBattleInput(std::string(std::istreambuf_iterator<char>(file), {}));
        if (arguments.Threads > 0) {
            // The pool lives until the trace has been printed and ends with this block.
            Palvo::WorkerPool pool(arguments.Threads);
            std::cout << TraceLiveBattle(input, arguments.Now, arguments.Length, pool);
        } else {
            std::cout << TraceBattle(input, arguments.Now, arguments.Length);
        }
    } catch (const std::exception& error) {
        std::cerr << arguments.File << ": " << error.what() << '\n';
        return 1;
    }
}
