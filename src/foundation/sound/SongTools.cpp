/*
 * Plays a part segment by segment. Step measures the time and calls Next at the point where the
 * following segment should begin; Next advances the part, and Play asks it for its segment and
 * starts that. ChangeAlbum only marks the current part as ending, and Play moves on to the new
 * part once the old one has no segment left.
 */
#include "foundation/sound/SongTools.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Time.h"
#include "foundation/sound/Sound.h"

std::vector<SongPart*> SongTools::Parts() const { return GetNode()->GetAll<SongPart>(); }

SongPart* SongTools::Find(std::string_view id) const {
    for (SongPart* part : Parts())
        if (part->PartName == id) return part;
    engine::LogError("SongID == null");
    return nullptr;
}

engine::SoundSource* SongTools::GetSource() {
    // A newly found source gets its volume at once, so that Step doesn't have to ease it there
    // from another value.
    if (!source)
        if (engine::Node* child = GetNode()->GetChild(0); child && (source = child->Get<engine::SoundSource>()))
            source->volume = volume * Sound::MusicVolume();
    return source.Get();
}

void SongTools::Play() {
    current_time = 0;
    if (!currentSongPart) {
        const auto parts = Parts();
        return parts.empty() ? engine::LogError("! Parts.Length == 0") : ChangeAlbum(parts.front());
    }
    const SongPart::Segment* segment = currentSongPart->AudioSegment();
    if (!segment) {
        // This check must come before Next: without loops, Next and Play would call each other
        // without end.
        if (currentSongPart->Loops.empty()) return engine::LogError("the part " + currentSongPart->PartName + " has no music");
        // A part without an opening bridge has no segment before its start. Next marks it as
        // started, and the nested Play then finds the first loop.
        if (!currentSongPart->isEnding) return Next();
        if (nextSongPart) return LetgoPart(nextSongPart.Get());
        return engine::LogInfo("IsEnding");
    }
    currentSegment = segment;
    if (engine::SoundSource* s = GetSource()) s->PlayOnce(segment->AudioClip.Get());
    if (currentSongPart->isEnding) {
        // The closing bridge plays only once: from here on the part reports no segment, so the
        // next Play goes to the waiting part.
        currentSongPart->OnFinishingPart();
        nextSegment = nextSongPart ? nextSongPart->AudioSegment() : nullptr;
    } else {
        nextSegment = currentSongPart->NextAudioSegment();
    }
}

void SongTools::Step() {
    if (engine::SoundSource* s = GetSource()) {  // volume changes take a fifth of a second
        const float wanted = volume * Sound::MusicVolume(), most = float(engine::RealStep()) * 5;
        s->volume += std::clamp(wanted - s->volume, -most, most);
    }
    if (!currentSongPart || !currentSegment || !currentSegment->isHave()) return;
    current_time += engine::RealStep();  // real time, since music isn't slowed down with the game
    const double length = currentSegment->AudioClip->GetLength();
    // With 8 bars, a tail of 1 and a next head of 1, the fade point is (8 - 1 - 1) / 8 = 0.75, so
    // a clip of 16 seconds gives way after 12.
    if (current_time / length >= currentSegment->PercentFade(nextSegment)) Next();
}

void SongTools::Next() {
    if (currentSongPart) currentSongPart->Next();
    Play();
}

void SongTools::ChangeAlbum(SongPart* part) {
    if (!part) return;
    if (!currentSongPart) {
        current_time = 0;
        nextSongPart = nullptr;
        return LetgoPart(part);
    }
    nextSongPart = part;
    part->Init();
    currentSongPart->OnEnding();
    // The current segment plays on to its fade point, which depends on the head of what follows:
    // the closing bridge, else the new part's opening bridge, else its first loop.
    nextSegment = currentSongPart->NextAudioSegment();
    if (!nextSegment) nextSegment = part->AudioSegment();
    if (!nextSegment) nextSegment = part->NextAudioSegment();
    if (!nextSegment) engine::LogError("nextSegment == null");
}

void SongTools::LetgoPart(SongPart* part) {
    currentSongPart = part;
    // Init clears the flags of an earlier turn; otherwise a part that had ended before would have
    // no segment to play.
    part->Init();
    nextSongPart = nullptr;
    Play();
}

void SongTools::Stop() {
    // Without a part and a segment, Step no longer advances, and a later Play begins with the
    // first part again.
    currentSongPart = nullptr;
    currentSegment = nextSegment = nullptr;
    if (engine::SoundSource* s = GetSource()) s->Stop();
}
