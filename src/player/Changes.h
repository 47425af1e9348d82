// Tracks which changes to a record still have to be written to each of its copies. Changes are counted, so a save clears only those
// that it wrote: later changes, and those that reached only one copy, are written by the next save.
//
//     const auto upTo = changes.Made();
//     .. the file is written ..
//     changes.Commit(Changes::file, upTo);
#pragma once
#include <algorithm>
#include <cstdint>

class Changes {
public:
    enum Copy { file, cloud };

    void Note() { ++made; }
    std::uint64_t Made() const { return made; }
    bool Lacks(Copy copy) const { return written[copy] < made; }
    void Commit(Copy copy, std::uint64_t upTo) { written[copy] = std::max(written[copy], upTo); }

    // Notes a change for each copy that could not be written when the record was loaded.
    void NoteUnless(bool isInFile, bool isInCloud) {
        if (isInFile && isInCloud) return;
        Note();
        if (isInFile) Commit(file, made);
        if (isInCloud) Commit(cloud, made);
    }

private:
    std::uint64_t made = 0, written[2]{};
};
