// A feat that is announced to everybody: its name, its player and its points.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Piece.h"
#include "foundation/time/Timmer.h"
#include "ui/widgets/LabelNumberRun_.h"

class PlayingData;
struct RampageData;

class GrandRampage : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_page;
    engine::Ref<engine::Image> imgIcon;
    engine::Ref<LabelNumberRun_> labelrun;
    engine::Ref<engine::Label> textDetial, textPlayer;
    engine::Ref<engine::Piece> framePlayer;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Node> t_self;  // the feat is that of this client's player
    float distime = 2.6f;              // seconds

    void OpenDisplay(const RampageData&, PlayingData&);
    void Close();

    FIELDS_AFTER(engine::Behaviour, t_page, imgIcon, labelrun, textDetial, textPlayer, framePlayer, anim, t_self, distime);

private:
    Service::Timmer::Timer hiding;
};
