// The music of a match: plays the segments of a part one after another, each overlapping with the end of the last, and
// changes to another part where the music allows it.
//
//     songs->Play();                                // the first part
//     songs->ChangeAlbum(songs->Find("tense"));     // at the next bar that fits
#pragma once
#include "foundation/sound/SongPart.h"

class SongTools : public engine::Behaviour {
public:
    float volume = 1;  // relative to other music
    std::string PartName;
    engine::Ref<SongPart> currentSongPart, nextSongPart;
    const SongPart::Segment *currentSegment = nullptr, *nextSegment = nullptr;  // of the parts above
    float current_time = 0;  // seconds that the segment has played

    std::vector<SongPart*> Parts() const;
    SongPart* Find(std::string_view id) const;
    void Play();
    void ChangeAlbum(SongPart*);
    void LetgoPart(SongPart*);
    void Next();
    void Stop();

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, volume, PartName);

private:
    engine::SoundSource* GetSource();
    engine::Ref<engine::SoundSource> source;
};
