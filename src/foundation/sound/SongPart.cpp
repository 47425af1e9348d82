/*
 * Tracks the position within one part of a song by an index and three flags. The two segment
 * getters only read this state; Init, Next and the ending calls change it.
 */
#include "foundation/sound/SongPart.h"

const SongPart::Segment* SongPart::AudioSegment() const {
    if (isFinishingPart) return nullptr;
    if (isEnding && BridgeOut.isHave()) return &BridgeOut;
    if (!isStarted && BridgeIN.isHave()) return &BridgeIN;
    if (isEnding || !isStarted) return nullptr;
    return Loop(SegmentIndex);
}

const SongPart::Segment* SongPart::NextAudioSegment() const {
    if (isFinishingPart) return nullptr;
    if (isEnding) return BridgeOut.isHave() ? &BridgeOut : nullptr;
    // Before the start, the loop at the index itself comes next. Later it is the following one:
    // with three loops and index 2, 3 % 3 gives 0.
    return Loop(SegmentIndex + (isStarted ? 1 : 0));
}

void SongPart::Init() {
    SegmentIndex = 0;
    isStarted = isEnding = isFinishingPart = false;
}

void SongPart::Next() {
    if (isEnding) return;
    if (isStarted) ++SegmentIndex;
    isStarted = true;
    if (SegmentIndex >= std::int32_t(Loops.size())) SegmentIndex = 0;
}
