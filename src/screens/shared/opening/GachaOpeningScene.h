// A box drops, bursts open and deals what was in it. A tap speeds it up. The player already owns what it shows.
//
//     GachaOpeningScene::Open(*gacha, rewards, [] { ResourcePage::UpdateResourcePage(); });
//
// However it ends, `finish` runs; and once more after another box was opened from here.
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/shared/opening/GachaOpeningBox.h"
#include "screens/shared/opening/GachaOpeningCard.h"
#include "screens/shared/opening/OpeningScene.h"
#include "screens/shared/opening/Ticket.h"

class GachaOpeningScene : public OpeningScene<GachaOpeningScene> {
public:
    static constexpr std::string_view source = "pages/GachaOpeningScene";
    using Rewards = GameReward::RewardData::List;

    struct EffectSound {
        SoundData firststart, start, opening, cardopen, cardstart, fallingfinish, ready, final;
        FIELDS(firststart, start, opening, cardopen, cardstart, fallingfinish, ready, final);
    };
    engine::Ref<engine::Image> view;  // the box in it
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Node> t_Origin, t_Rare, t_final;  // where cards come from; the light of a rare one; what ends it
    engine::Ref<engine::Node> t_already;                   // with this text: what the player got in place of a costume already owned
    engine::Ref<engine::Label> lb_already;
    engine::Ref<engine::Button> btn_Skip;
    engine::Ref<engine::Grid> buttons;
    engine::Ref<GachaOpeningCard> pCard;
    engine::Ref<ShopGUIService::Ticket> ticket;
    EffectSound effectSound;

    // None when there is nothing to show: `finish` has already run then.
    static GachaOpeningScene* Open(const Gacha::GachaData&, const Rewards&, Action finish);

    void OnSkip();
    void Again();

    engine::Routine OnLoad() override;
    void Removed() override;
    void Step() override;
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, view, anim, t_Origin, t_Rare, t_final, t_already, lb_already, btn_Skip, buttons, pCard, ticket, effectSound);
    CALLS_AFTER(Page, OnSkip, Again, Des);

private:
    engine::Routine Deal();
    std::vector<GachaOpeningCard::Place> GetPlaces() const;
    void Final();

    const Gacha::GachaData* m_data = nullptr;
    Rewards m_reward;
    std::vector<engine::Ref<GachaOpeningCard>> m_Cards;
    engine::Ref<GachaOpeningBox> m_openingbox;
    engine::Ref<engine::SoundSource> audio;  // while it shakes
};
