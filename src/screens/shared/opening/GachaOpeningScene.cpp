/*
 * Runs the opening of a box from its fall to the closing buttons. OnLoad drives the box through
 * its actions, Deal sends out a card for each reward, and Final follows once every card is open.
 * isSkip is shared by all of it: OnSkip finishes the cards already dealt, and Deal passes the flag
 * to those still to come. From the end, Again closes this scene and starts a new purchase through
 * GachaAction.
 */
#include "screens/shared/opening/GachaOpeningScene.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "foundation/scene/GameObj.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/shop/ItemBagData.h"
#include "screens/shared/opening/GachaAction.h"

GachaOpeningScene* GachaOpeningScene::Open(const Gacha::GachaData& gacha, const Rewards& rewards, Action finish) {
    // An empty list opens no scene, so finish runs at once. GetPlaces relies on this, as it
    // divides by the number of rewards.
    GachaOpeningScene* scene = rewards.empty() ? nullptr : OpenAnew();
    if (!scene) {
        if (finish) finish();
        return nullptr;
    }
    scene->m_data = &gacha;
    scene->m_reward = rewards;
    scene->onfinish = std::move(finish);
    return scene;
}

// ---- the sequence

engine::Routine GachaOpeningScene::OnLoad() {
    if (!m_data) co_return;
    t_final->SetActive(false);
    t_Rare->SetActive(false);
    pCard->GetNode()->SetActive(false);
    using enum GachaOpeningBox::Boxaction;
    m_openingbox = GachaOpeningBox::Create(m_data->ID, *view);

    co_await Pause(0.15f);
    PlayUnlessSkipped(effectSound.firststart);
    co_await Pause(1);
    PlayUnlessSkipped(effectSound.start);
    co_await Pause(0.5f);
    anim->Play("opening_fall");
    co_await Pause(0.4f);
    PlayUnlessSkipped(effectSound.fallingfinish);
    m_openingbox->BoxAction(fallingfinish);
    co_await Pause(0.6f);
    m_openingbox->BoxAction(ready);
    if (!isSkip) audio = Sound::CreatedAudio(effectSound.ready, 0, true, GetNode());
    co_await Pause(0.9f);
    engine::Destroy(audio.Get());
    PlayUnlessSkipped(effectSound.opening);
    m_openingbox->BoxAction(open);
    co_await Deal();
    // Deal returns soon after the last card has started, while that card is still flying or
    // turning. Without this wait the buttons would appear over closed cards.
    co_await engine::Until([this] { return std::ranges::all_of(m_Cards, [](const auto& card) { return card->IsFinished(); }); });
    Final();
}

engine::Routine GachaOpeningScene::Deal() {
    const auto places = GetPlaces();
    for (std::size_t i = 0; i < m_reward.size(); ++i) {
        auto* card = Service::GameObj::Created(pCard.Get(), t_Origin.Get());
        m_Cards.emplace_back(card);
        // The place belongs to the reward of the same index, so the cards leave in the order of
        // the rewards even when the jackpot lies in the middle.
        card->OnStart(*m_data, m_reward[i], places[i], isSkip, engine::Bound(this, [this] { PlayUnlessSkipped(effectSound.cardopen); }));
        // Follows the latest card: after a rare one, the next that isn't rare hides it again.
        t_Rare->SetActive(GachaOpeningCard::GetTypeCard(*m_data, m_reward[i]) == GachaOpeningCard::Type::rare);
        PlayUnlessSkipped(effectSound.cardstart);
        co_await Pause(0.25f);
    }
}

// Side by side in a slight fan, the jackpot larger and in the middle. From six on they get smaller and stand straight.
std::vector<GachaOpeningCard::Place> GachaOpeningScene::GetPlaces() const {
    const std::size_t count = m_reward.size();
    // Up to four cards lie 410 apart, five lie 356 apart, all at full size. Six get 1780 / 6,
    // about 297, and a size of about 0.85.
    const float way = std::min(410.f, 1780.f / float(count)), size = std::min(1.f, way / 350);
    std::vector<GachaOpeningCard::Place> places;
    for (std::size_t i = 0; i < count; ++i) {
        // Counted from the centre of the row: three cards give -1, 0 and 1, four give -1.5, -0.5,
        // 0.5 and 1.5. With an even number no card is exactly in the middle, so each of them is
        // turned.
        const float fromMiddle = float(i) - float(count - 1) / 2;
        places.push_back({{fromMiddle * way, 0, 0}, count > 5 || fromMiddle == 0 ? 0 : fromMiddle < 0 ? 5.f : -5.f, size});
    }
    const auto isJackpot = [this](const auto& reward) { return m_data->isRewardOfTheJackpot(reward); };
    // The index of the first jackpot, or `count` if there is none. Further jackpots keep their
    // ordinary places.
    const auto jackpot = std::size_t(std::ranges::find_if(m_reward, isJackpot) - m_reward.begin());
    if (jackpot == count) return places;
    // Only the places are exchanged. With the jackpot first of three, card 0 goes to the middle
    // and card 1 to the left. The raise and the larger size come after the swap, so that they
    // apply to the jackpot's new place.
    std::swap(places[jackpot], places[count / 2]);
    places[jackpot].at.y += 56;
    places[jackpot].size *= 1.15f;
    return places;
}

void GachaOpeningScene::Final() {
    Sound::Play(effectSound.final);
    btn_Skip->GetNode()->SetActive(false);
    t_final->SetActive(true);
    // Only the first reward of this kind is described.
    const auto instead = std::ranges::find_if(m_reward, &GameReward::RewardData::isInstead);
    t_already->SetActive(instead != m_reward.end());
    if (instead != m_reward.end()) lb_already->text = LanguageTools::LoadDescriptionReward(*instead);
    const ItemBag::ItemBagData* item = m_data->ItemBagData();
    const bool isOnce = m_data->Formula()["onetime"].Status;
    ticket->GetNode()->SetActive(item && !isOnce);
    if (item && !isOnce) ticket->Init(*item);
    // Comes last, when it is settled whether the ticket is shown.
    buttons->LayOut();
}

// ---- input

void GachaOpeningScene::Step() {
    if (engine::IsKeyPressed(engine::Key::space)) OnSkip();
}
void GachaOpeningScene::OnSkip() {
    // Only the first call counts; Step calls this for every frame in which it sees the space key
    // pressed.
    if (std::exchange(isSkip, true)) return;
    btn_Skip->GetNode()->SetActive(false);
    // The clips are rushed, not stopped, so they still reach their last pose.
    anim->speed = 100;
    if (m_openingbox) m_openingbox->FastSpeed(100);
    for (const auto& card : m_Cards) card->OpenFinished();
}

void GachaOpeningScene::Again() {
    // If this says no, the scene stays open and nothing is bought.
    if (!ticket->Update()) return;
    // Taken out before Des, after which the members of this scene mustn't be relied on. Passing
    // finish on is what makes the caller's callback run again after the next box.
    const Action finish = onfinish;
    const Gacha::GachaData& box = *m_data;
    Des();
    GachaAction::OpenGacha(box, [finish](auto&) { finish ? finish() : void(); });
}

void GachaOpeningScene::Removed() {
    // The box was created apart from this page, so it has to be removed separately.
    if (m_openingbox) engine::Destroy(m_openingbox->GetNode());
}

std::vector<Page::Sample> GachaOpeningScene::GetSamples() {
    const auto show = [this](const char* gacha, Rewards rewards, bool isQuick) {
        m_data = Gacha::GachaData::GetGachaData(gacha);
        m_reward = std::move(rewards);
        if (isQuick) OnSkip();
    };
    using GameReward::RewardData;
    using GameResource::ResourceType;
    const auto item = [](const char* id, std::int32_t count) { return RewardData(*ItemBag::ItemBagData::GetItemBagData(id), count); };
    return {{"toy", [=] { show("box_toy", {{ResourceType::Coin, 240}, {ResourceType::Gem, 100}, item("booster_coin", 1)}, true); }},
            {"costume", [=] { show("box_costume", {RewardData(*Costume::CostumeData::GetCostumeData("skin_fox_pirate"))}, true); }},
            {"again", [=] {
                 // Gems in place of clothes: CostumeData is set although the type isn't Costume,
                 // so the card doesn't show it as clothing.
                 RewardData instead(ResourceType::Gem, 40);
                 instead.CostumeData = Costume::CostumeData::GetCostumeData("skin_fox_pirate");
                 show("box_costume", {instead}, true);
             }},
            {"chest", [=] {
                 // An experience reward needs both the Expertise type and a hero, or the card
                 // shows neither the portrait nor the bar.
                 RewardData skill(ResourceType::CharacterExp, 50);
                 skill.Type = GameReward::RewardType::Expertise;
                 skill.CharacterData = Character::CharacterData::GetDefaultCharacter();
                 show("chest_gold", {{ResourceType::Coin, 240}, skill}, true);
             }},
            {"falls", [=] { show("chest_wood", {{ResourceType::Coin, 240}}, false); }}};
}
