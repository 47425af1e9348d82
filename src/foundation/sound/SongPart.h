// One part of a song: an opening bridge, segments that are looped, a closing bridge. SongTools plays it.
#pragma once
#include <string>
#include <vector>

#include "engine/sound/SoundSource.h"

class SongPart : public engine::Behaviour {
public:
    struct Segment {  // lengths in bars; head and tail overlap with the segments before and after
        float TotalBar = 0, HeadBar = 0, TailBar = 0;
        engine::Asset<engine::Sound> AudioClip;

        bool isHave() const { return bool(AudioClip); }
        float PercentFade(const Segment* next) const { return (TotalBar - (next ? next->HeadBar : 0) - TailBar) / TotalBar; }
        FIELDS(TotalBar, HeadBar, TailBar, AudioClip);
    };

    std::string PartName;
    Segment BridgeIN, BridgeOut;
    std::vector<Segment> Loops;
    std::string AlbumName;
    float PercentFade = 0;
    std::vector<engine::Asset<engine::Sound>> AudioClips;

    std::int32_t SegmentIndex = 0;
    bool isStarted = false, isEnding = false, isFinishingPart = false;

    const Segment* AudioSegment() const;      // the current one, or none
    const Segment* NextAudioSegment() const;  // the next one, or none
    bool IsEnding() const { return isEnding; }
    std::int32_t GetSegmentIndex() const { return SegmentIndex; }
    bool IsFinishingPart() const { return isFinishingPart || (isEnding && isStarted && !BridgeOut.isHave()); }
    void Init();
    void Next();
    void OnEnding() { isEnding = true; }
    void OnFinishingPart() { isFinishingPart = true; }

    FIELDS_AFTER(engine::Behaviour, PartName, BridgeIN, BridgeOut, Loops, AlbumName, PercentFade, AudioClips);

private:
    const Segment* Loop(std::int32_t index) const { return Loops.empty() ? nullptr : &Loops[std::size_t(index) % Loops.size()]; }
};
