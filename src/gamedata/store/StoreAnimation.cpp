/*
 * Plays the sound and makes the effect of a named step, and prepares a hero's voice. The caller
 * gets a set from Find and passes it to Event or Voice, which search it first and then the set
 * with the empty ID. Where an effect appears depends on the step's spwantype and on whether the
 * figure is in a match or in a menu.
 */
#include "gamedata/store/StoreAnimation.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/files/Assets.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/store/StoreAction.h"

namespace {

using Body = StoreAnimation::avatarbody;
using Figure = StoreAnimation::Figure;
using Step = StoreAnimation::StepData;

constexpr float effectSeconds = 4;

template <class T> const T* FindIn(const std::vector<T>& list, std::string T::* name, std::string_view wanted) {
    const auto found = std::ranges::find(list, wanted, name);
    return found == list.end() ? nullptr : &*found;
}

// The hero's own, else that of all heroes.
template <class T>
const T* FindInSets(const StoreAnimation& store, const StoreAnimation::ChatacterStep& own,
                    std::vector<T> StoreAnimation::ChatacterStep::*list, std::string T::*name, std::string_view wanted) {
    // An entry found here is taken whole, without merging fields. If the set of "cha_0" lacks
    // "hit", the "hit" of the set with the empty ID is used; if that lacks it too, the result is
    // null.
    const T* found = FindIn(own.*list, name, wanted);
    const StoreAnimation::ChatacterStep* everybody = found ? nullptr : store.Find("");
    return everybody ? FindIn(everybody->*list, name, wanted) : found;
}

bool isWholeFigure(Body body) { return body == Body::f_base || body == Body::f_rotate || body == Body::f_root; }

// Below a part of the body. Avatars in menus have no turning node, so there the whole figure carries it.
engine::Node* MakeOnBody(const Step& step, const Figure& figure) {
    const bool turns = step.spwantype == Step::spwanType::parentRotate, isMenu = !figure.isInMatch();
    engine::Node* parent =
        isMenu && (turns || isWholeFigure(step.body)) ? figure.Avatar() : figure.Body(turns ? Body::f_rotate : step.body);
    engine::Node* made = Service::GameObj::Created(step.spwan.gameObject(), parent);
    // A parentRotate effect hangs below the turning node to turn with the hero, but has to start
    // at the body part that the step names, so its position is taken from there.
    if (made && turns && !(isMenu && isWholeFigure(step.body))) made->SetPosition(figure.Body(step.body)->GetPosition());
    return made;
}

engine::Node* Make(const Step& step, const Figure& figure) {
    const auto below = [&](engine::Node* place) {
        // Figures in menus have no blocks by default, so the effect then goes below the node that
        // plays the clips.
        return Service::GameObj::Created(step.spwan.gameObject(), place ? place : figure.GetNode());
    };
    switch (step.spwantype) {
        case Step::spwanType::targetBlock: return below(figure.TargetBlock());
        case Step::spwanType::blockstay: return below(figure.Block());
        case Step::spwanType::originposition: {
            engine::Node* made = below(figure.Block() ? figure.Body(Body::f_foot) : nullptr);
            // Detached once it is placed at the feet, so it stays behind when the hero moves on.
            if (made) made->SetParent(nullptr);
            return made;
        }
        default: return MakeOnBody(step, figure);
    }
}

}  // namespace

const StoreAnimation::ChatacterStep* StoreAnimation::Find(std::string_view characterID) const {
    const ChatacterStep* own = FindIn(ChatacterStepDatas, &ChatacterStep::characterID, characterID);
    // Null if there is no set without an ID either; Event and Voice both accept that.
    return own ? own : FindIn(ChatacterStepDatas, &ChatacterStep::characterID, "");
}

void StoreAnimation::Event(const ChatacterStep* set, const Figure& figure, std::string_view stepName) const {
    engine::LogInfo("Event:" + std::string(stepName));
    if (!set) return engine::LogError("Animation CG : Character == null");
    const StepData* step = FindInSets(*this, *set, &ChatacterStep::StepDatas, &StepData::stepName, stepName);
    if (!step) return engine::LogInfo("Event: SD == null");
    // Checked before the sound and the effect, so a hidden hero gives neither.
    if (figure.isHidden()) return engine::LogInfo("Event: Player or == NotIsVisiblePhysicalBody");
    Sound::Play(step->clip);
    engine::Node* made = step->spwan.isHave() ? Make(*step, figure) : nullptr;
    if (made && !made->Get<ActionModel>()) engine::DestroyAfter(made, effectSeconds);  // actions end by themselves
}

engine::SoundSource* StoreAnimation::Voice(const ChatacterStep* set, const Figure& figure, std::string_view voiceName) const {
    const VoiceData* voice = set ? FindInSets(*this, *set, &ChatacterStep::Voices, &VoiceData::voiceName, voiceName) : nullptr;
    if (!voice || !figure.isVoiceActive()) return nullptr;
    // A copy, because path and takes may change below and the authored entry must stay as it is.
    SoundData clip = voice->clip;
    const auto isThere = [](const std::string& sound) { return engine::HasAsset("SfxPlaylist/" + sound + ".ogg"); };
    if (const std::string own = std::string(figure.Speaks()) + '_' + voice->own; isThere(own)) {
        clip.path = own;
        // Takes are numbered from 2 without gaps: fox_short, fox_short_2 and fox_short_3 give 3
        // takes, but without fox_short_2 the count stays 1.
        for (clip.takes = 1; isThere(own + '_' + std::to_string(clip.takes + 1));) ++clip.takes;
    }
    engine::SoundSource* source = Sound::CreatedAudio(clip, 0, false, figure.GetNode());
    if (source) source->Stop();
    return source;
}
