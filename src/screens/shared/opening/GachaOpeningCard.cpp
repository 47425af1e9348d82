/*
 * Shows one reward as a card that flies out of the box, turns over and reveals its content.
 * OnStart fills in the content while it is still hidden and starts Flying, which moves the card
 * through Stand and swaps its sides through ShowFront. Both the end of the flight and a skip lead
 * to OpenFinished, which puts the card into its final state whatever point it had reached.
 */
#include "screens/shared/opening/GachaOpeningCard.h"

#include <cmath>

#include "core/Letters.h"
#include "engine/Time.h"
#include "foundation/text/function_string.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"

using GameReward::RewardType;

GachaOpeningCard::Type GachaOpeningCard::GetTypeCard(const Gacha::GachaData& gacha, const GameReward::RewardData& reward) {
    // Costumes are judged by rarity alone, other rewards by whether they are the jackpot. A
    // costume reward without data counts as usual.
    if (reward.Type != RewardType::Costume) return gacha.isRewardOfTheJackpot(reward) ? Type::jackpot : Type::usual;
    const auto rarity = reward.CostumeData ? reward.CostumeData->Rarity : Costume::Rarity::none;
    return rarity == Costume::Rarity::Rare ? Type::rare : rarity == Costume::Rarity::Epic ? Type::epic : Type::usual;
}

void GachaOpeningCard::OnStart(const Gacha::GachaData& gacha, const GameReward::RewardData& reward, const Place& target, bool isskip,
                               std::function<void()> onOpen) {
    // Stored before Fill, which reads it, and `from` is taken before Stand first moves the card.
    m_reward = reward;
    place = target;
    from = GetNode()->GetLocalPosition();
    Fill(gacha);
    GetNode()->SetActive(true);
    if (isskip) return OpenFinished();
    ShowFront(false);
    flying = Run(Flying(std::move(onOpen)));
}

// Clothes lie on the colour of their rarity, which is written above them.
void GachaOpeningCard::Fill(const Gacha::GachaData& gacha) {
    const Type type = GetTypeCard(gacha, m_reward);
    // The type decides, not the pointer: a reward given in place of clothes can carry CostumeData
    // as well.
    const Costume::CostumeData* costume = m_reward.Type == RewardType::Costume ? m_reward.CostumeData : nullptr;
    // The rarity's name in lower case is the name of the paint, so a new rarity needs a paint of
    // that name.
    const std::string paint = costume ? core::ToLower(core::NameOf(costume->Rarity)) : type == Type::jackpot ? "sun" : "well";
    ground->paint = engine::Load<engine::Paint>(paint);
    plate->GetNode()->SetActive(costume || type == Type::jackpot);
    plate->paint = ground->paint;
    lb_plate->text = costume ? costume->RarityName() : LanguageTools::LoadName("jackpot");
    t_rare->SetActive(type != Type::usual);

    const bool isExperience = m_reward.Type == RewardType::Expertise && m_reward.CharacterData;  // of which hero
    const bool isPortrait = m_reward.CharacterData || (costume && costume->CostumeType == Costume::CostumeType::Skin);
    img_icon->texture = isExperience ? m_reward.CharacterData->CharacterAvatar() : m_reward.Information().Icon();
    // Heroes stand on the edge of the ground, or on the bar of their experience.
    img_icon->GetNode()->SetLocalPosition({0, isPortrait && !isExperience ? 1.f : 44.f, 0});
    lb_name->text = m_reward.Information().Name();
    lb_count->text = m_reward.Amount >= 2 ? "X" + function_string::WithGroups(m_reward.Amount) : "";
    // Hidden until OpenFinished, so that the bar starts to run when the card can be seen.
    exp->GetNode()->SetActive(false);
}

// Puts the card at a share of its way, from 0 at the start to 1 in place. Halfway it is 160 above
// the straight line; with a size of 1 and a turn of 5 its scale is 0.6 and its angle 32.5, down
// from 60.
void GachaOpeningCard::Stand(float share) {
    const float arc = 160 * std::sin(share * 3.1416f);
    GetNode()->SetLocalPosition(engine::Mix(from, place.at, share) + engine::Vec3{0, arc, 0});
    GetNode()->SetLocalScale(engine::Vec3{1, 1, 1} * engine::Mix(0.2f, place.size, share));
    GetNode()->SetLocalEuler({0, 0, engine::Mix(place.turn * 12, place.turn, share)});
}
void GachaOpeningCard::ShowFront(bool isFront) {
    t_back->SetActive(!isFront);
    t_content->SetActive(isFront);
}

engine::Routine GachaOpeningCard::Flying(std::function<void()> onOpen) {
    for (float t = 0; t < 1;) {
        t = std::min(t + engine::RealStep() / flight, 1.f);
        // Fast at first and slow on landing: after half the time, three quarters of the way are
        // done.
        Stand(1 - (1 - t) * (1 - t));
        co_await engine::NextFrame();
    }
    co_await engine::RealSeconds(waitopen);
    if (onOpen) onOpen();
    for (float t = 0; t < 1;) {
        t = std::min(t + engine::RealStep() / 0.24f, 1.f);
        ShowFront(t >= 0.5f);
        // The width shrinks to almost nothing and grows again, 0.5 at a quarter of the turn. The
        // sides change at the narrowest point, where the swap can't be seen; 0.02 keeps the scale
        // above zero.
        turning->SetLocalScale({std::max(std::abs(1 - 2 * t), 0.02f), 1, 1});
        co_await engine::NextFrame();
    }
    OpenFinished();
}

void GachaOpeningCard::OpenFinished() {
    // Can be reached from a skip and from the end of Flying, but works once, so the experience bar
    // doesn't start over.
    if (std::exchange(isFinished, true)) return;
    // On a skip the routine may be in mid-flight and would go on moving the card.
    engine::Stop(flying);
    Stand(1);
    ShowFront(true);
    turning->SetLocalScale({1, 1, 1});
    if (m_reward.Type == RewardType::Expertise && m_reward.CharacterData) exp->Show(*m_reward.CharacterData);
}
