// What of a record still has to be written, for each of its copies. Changes are counted, so a save clears only those that it
// really wrote: what changes meanwhile, or went into one copy only, is written by the next one.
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

    // What could not be written when the record was loaded is still to be.
    void NoteUnless(bool isInFile, bool isInCloud) {
        if (isInFile && isInCloud) return;
        Note();
        if (isInFile) Commit(file, made);
        if (isInCloud) Commit(cloud, made);
    }

private:
    std::uint64_t made = 0, written[2]{};
};
