/*
 * Runs the fall of one hero, from hidden to dug in. init stores the hero, its block and the
 * opening, and sends the states named by the clip to Take. onReadyFly hides hero and parachute;
 * onFly shows them over the block and starts the clip, after which Take opens and closes the
 * parachute and reports the landing. onDig, onHide and onHideFinish are entered from outside Take.
 * Slot 0 is the local player, which decides who is heard and who is seen hiding.
 */
#include "arena/staging/PrachuteDroping.h"

#include "arena/Arena.h"
#include "arena/staging/ArenaIntro2.h"
#include "foundation/sound/Sound.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockObj.h"

void PrachuteDroping::init(AvatarObj& avatar, std::int32_t slot, BlockObj* block, ArenaIntro2& intro) {
    m_avatar = &avatar;
    m_index = slot;
    m_block = block;
    m_master = &intro;
    animcallback->CallbackState = [this](const std::string& state) { Take(state); };
    clear();
}

void PrachuteDroping::clear() {
    anim_prachute->Stop();
    for (const auto& effect : {EffOnGround, EffOnDig, EffOnHide, EffOnDown}) effect->SetActive(false);
}

void PrachuteDroping::onReadyFly() {
    if (m_avatar) m_avatar->GetNode()->SetActive(false);
    GetNode()->SetActive(false);
}

void PrachuteDroping::onFly() {
    GetNode()->SetActive(true);
    // Places it over the block at once, so that it doesn't appear where it was before.
    Step();
    clear();
    anim_drop->Play("dropping");
    if (!m_avatar) return;
    m_avatar->GetNode()->SetActive(true);
    m_avatar->GetNode()->SetParent(tdropPlayer.Get(), false);
}

void PrachuteDroping::Step() {
    if (m_block) GetNode()->SetPosition(Arena::Place(*m_block)->GetPosition());
}

void PrachuteDroping::Take(const std::string& state) {
    // The sounds belong to the opening, so without it no state has an effect.
    if (!m_master) return;
    const auto begin = [this](std::string_view clip) {
        anim_prachute->Stop();
        anim_prachute->Play(clip);
    };
    if (state == "open") {
        Hear(m_master->sound.sfx_open_umbrella);
        begin("openPrachute");
        if (m_avatar) m_avatar->animation->OnFly(false);
        Force(AnimState::jump);
    } else if (state == "close") {
        Hear(m_master->sound.sfx_close_umbrella);
        begin("closePrachute");
    } else if (state == "down") {
        Hear(m_master->sound.sfx_hero_dropdown);
        EffOnDown->SetActive(true);
    } else if (state == "ground") {
        Hear(m_master->sound.sfx_hero_onground);
        // Adds a second sound, sfx_onground, to the one just played.
        onGround();
    }
}

void PrachuteDroping::onGround() {
    if (m_master) Hear(m_master->sound.sfx_onground);
    EffOnGround->SetActive(true);
    if (m_avatar) ClothCharacter::UndisableAllCloth(*m_avatar->body);
}

void PrachuteDroping::onDig() {
    if (m_master) Hear(m_master->sound.sfx_ondig);
    EffOnDig->SetActive(true);
    Force(AnimState::dig);
}

void PrachuteDroping::onHide() {
    if (m_block && m_block->BlockData())
        if (const StoreArena::BlockStyle* style = Store::Arena().FindBlockStyles(*m_block->BlockData()))
            style->grassSet.EffLeaveBig.CreatedAt(Arena::Place(*m_block), 4);
    // The effect of the block's style above comes for the local hero too; EffOnHide and the hiding
    // clip are for the others.
    if (isOwn()) return;
    EffOnHide->SetActive(true);
    anim_drop->Play("dropping-hide");
}

void PrachuteDroping::onHideFinish() {
    if (!isOwn() && m_block) m_block->look->RedAlert({}, 3.5f);
}

void PrachuteDroping::Hear(const SoundData& sound) const {
    if (isOwn()) Sound::Play(sound);
}
void PrachuteDroping::Force(AnimState state) {
    if (m_avatar) m_avatar->animation->OnAnimForce(state);
}
