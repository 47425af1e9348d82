// Short news of a match, one at a time: who beat whom, what was found, why something can't be done. The registry (ArenaNotifDatas)
// holds the look of each kind.
//
//     notif->Open({.type = NotifType::Kill, .seconds = 3, .player = killer, .other = victim});
//     notif->OnClose(NotifType::OneWay);       // only when it is the one that is shown
#pragma once
#include <deque>

#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "foundation/time/Timmer.h"
#include "gamedata/store/MatchLooks.h"
#include "match/view/BattleConsole.h"

class Notif : public engine::Behaviour {
public:
    struct Lines {  // for a message, alone or with a second line
        engine::Ref<engine::Node> t_group;
        engine::Ref<engine::Label> textHeader;
        engine::OptionalRef<engine::Label> textData;
        engine::Ref<engine::Image> imgIcon;
        engine::Ref<engine::Piece> plate;
        FIELDS(t_group, textHeader, textData, imgIcon, plate);
    };
    struct Player {
        engine::Ref<engine::Node> t_group;
        engine::Ref<engine::Piece> frame;
        engine::Ref<engine::Image> img;
        engine::Ref<engine::Label> text;
        FIELDS(t_group, frame, img, text);
    };

    engine::Ref<engine::Node> t_page;
    engine::Ref<engine::ClipPlayer> anim;
    Lines message, messageDetail, centerDetail;
    engine::Ref<engine::Node> kill, t_dead;  // two players, or one who fell without an opponent
    Player player1, player2;
    engine::Ref<engine::Node> t_swords;
    engine::Ref<engine::Piece> killPlate;  // as wide as they need it

    void Open(const BattleConsole::Notice&);
    void OnClose(NotifType);  // None: whatever is shown
    void Clear();             // those that wait, too
    bool isRuning() const { return t_page->IsActiveSelf(); }

    FIELDS_AFTER(engine::Behaviour, t_page, anim, message, messageDetail, centerDetail, kill, t_dead, player1, player2, t_swords,
                 killPlate);

private:
    using Kind = MatchLooks::NotifData;
    struct Entry {  // with its finished texts, which a later one of its kind doesn't change
        const Kind* kind = nullptr;
        float seconds = 0;
        std::string header, data;
        engine::Ref<engine::Texture> icon;
        engine::Ref<PlayingData> player, other;
    };
    static Entry Fill(const Kind&, const BattleConsole::Notice&);
    void Show(const Entry&);
    void ShowLines(const Lines&, const Entry&);
    static void ShowPlayer(const Player&, const PlayingData*);

    std::deque<Entry> waiting;
    NotifType shown{};
    Service::Timmer::Timer hiding;
};
