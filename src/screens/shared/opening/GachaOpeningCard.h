// A card out of an opened box: it flies to its place with its back to the player and turns there.
#pragma once
#include "engine/Routine.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Piece.h"
#include "gamedata/shop/GachaData.h"
#include "screens/shared/opening/ExpAlready.h"

class GachaOpeningCard : public engine::Behaviour {
public:
    ENUM_IN_CLASS(Type, usual, jackpot, none, rare, epic)
    struct Place {
        engine::Vec3 at;
        float turn = 0, size = 1;
    };

    engine::Ref<engine::Node> turning, t_back, t_content, t_rare;
    engine::Ref<engine::Piece> ground, plate;
    engine::Ref<engine::Label> lb_name, lb_count, lb_plate;
    engine::Ref<engine::Image> img_icon;
    engine::Ref<ExpAlready> exp;
    float flight = 0.45f, waitopen = 0.2f;  // seconds

    static Type GetTypeCard(const Gacha::GachaData&, const GameReward::RewardData&);
    // Flies from its current place. `onOpen` runs as it turns; with `isskip` the card is open at once, without that call.
    void OnStart(const Gacha::GachaData&, const GameReward::RewardData&, const Place&, bool isskip, std::function<void()> onOpen);
    void OpenFinished();  // now
    bool IsFinished() const { return isFinished; }

    FIELDS_AFTER(engine::Behaviour, turning, t_back, t_content, t_rare, ground, plate, lb_name, lb_count, lb_plate, img_icon, exp, flight,
                 waitopen);

private:
    void Fill(const Gacha::GachaData&);
    void Stand(float share);
    void ShowFront(bool isFront);
    engine::Routine Flying(std::function<void()> onOpen);

    GameReward::RewardData m_reward;
    engine::Vec3 from;
    Place place;
    bool isFinished = false;
    engine::Running flying;
};
