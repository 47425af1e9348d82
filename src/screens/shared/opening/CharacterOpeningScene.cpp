/*
 * Plays a timed sequence in which a door opens and a hero jumps out, then shows the closing
 * banners. Open hands the data to a new scene, OnLoad runs clips and sounds in order, and Step
 * brightens the hero frame by frame once OnLoad has set isDoorOpen. A skip just sets isSkip, which
 * the sequence and the light look at. The text in `instead` may be filled in after Open has
 * returned, because OnLoad reads it at its very end.
 */
#include "screens/shared/opening/CharacterOpeningScene.h"

#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/reward/GameReward.h"

CharacterOpeningScene* CharacterOpeningScene::Open(const Character::CharacterData* hero, bool isAlready, Action finish) {
    CharacterOpeningScene* scene = OpenAnew();
    // With no scene there is nothing to close later, so finish runs here and the caller still goes
    // on.
    if (!scene) {
        if (finish) finish();
        return nullptr;
    }
    scene->m_characterData = hero;
    scene->m_isAlready = isAlready;
    scene->onfinish = std::move(finish);
    return scene;
}

engine::Routine CharacterOpeningScene::OnLoad() {
    t_newhero->SetActive(false);
    t_final->SetActive(false);
    if (m_characterData) {
        lb_name->text = m_characterData->Name();
        avatar = CharacterPreview::Start(*m_characterData, "", *view, -1);
    }
    if (avatar) avatar->t_character->SetLocalScale(engine::Vec3{1, 1, 1} * 0.88f);  // room to jump
    anim_main->Play("hero_waits");

    PlayUnlessSkipped(effectSound.start);
    co_await Pause(0.6f);
    anim_door->Play("door_ready");
    // Kept in `audio` so that it can be cut off just before the door opens. After an early skip it
    // isn't started.
    if (!isSkip) audio = Sound::CreatedAudio(effectSound.ready, 0, true, GetNode());
    co_await Pause(1.2f);
    engine::Destroy(audio.Get());
    PlayUnlessSkipped(effectSound.opening);
    anim_door->Play("door_open");
    isDoorOpen = true;
    co_await Pause(0.35f);
    PlayUnlessSkipped(effectSound.move1);
    co_await Pause(0.2f);
    PlayUnlessSkipped(effectSound.move2);
    Do(AnimState::jump);
    anim_main->Play("hero_comes");
    co_await Pause(0.6f);
    PlayUnlessSkipped(effectSound.hello);
    PlayUnlessSkipped(effectSound.crow);
    Do(AnimState::taunt);
    co_await Pause(0.5f);
    Sound::Play(effectSound.final);
    t_newhero->SetActive(m_characterData && !m_isAlready);
    t_already->SetActive(!instead.empty());
    lb_already->text = instead;
    t_final->SetActive(true);
}

void CharacterOpeningScene::Do(AnimState state) {
    if (avatar) avatar->avatar()->animation->OnAnimForce(state);
}

// The hero is dark at first, and lit once the door is open.
void CharacterOpeningScene::Step() {
    if (!avatar || light >= 1) return;
    // At 3 per second the light takes a third of a second: a frame of 0.1 s adds 0.3. The frame
    // that reaches 1 still paints, and from the next one on Step returns above.
    if (isDoorOpen) light = isSkip ? 1 : std::min(light + engine::RealStep() * 3, 1.f);
    avatar->avatar()->body->ChangeColor(engine::Mix(ColorAvatar, engine::Color(), light));
}

void CharacterOpeningScene::Removed() {
    if (avatar) avatar->Close();
}

std::vector<Page::Sample> CharacterOpeningScene::GetSamples() {
    const auto show = [this](bool isQuick) {
        m_characterData = Character::CharacterData::GetDefaultCharacter();
        isSkip = isQuick;
    };
    const auto again = [=, this] {
        show(true);
        m_isAlready = true;
        GameReward::RewardData pieces(GameResource::ResourceType::Jigsaw, 50);
        pieces.CharacterData = m_characterData;
        instead = LanguageTools::LoadDescriptionReward(pieces);
    };
    return {{"waits", [=] { show(false); }}, {"here", [=] { show(true); }}, {"again", again}};
}
