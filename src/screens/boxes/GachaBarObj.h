// One thing that can be in a box: its picture, how much of it, and how likely it is.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "gamedata/shop/GachaData.h"

class GachaBarObj : public engine::Behaviour {
public:
    struct DetailData {  // an entry for a whole group: "category_Material"
        std::string key;
        engine::Asset<engine::Texture> Icon;
        FIELDS(key, Icon);
    };
    engine::Ref<engine::Label> lb_header, lb_detail, lb_rate;
    engine::Ref<engine::Image> img_icon;
    engine::Ref<engine::Piece> img_rate;
    engine::Ref<engine::Node> jackpot;

    void Init(const Gacha::GachaData::ChanceData&, const std::vector<DetailData>& groups);
    FIELDS_AFTER(engine::Behaviour, lb_header, lb_detail, lb_rate, img_icon, img_rate, jackpot);

private:
    void Show(const std::string& header, const std::string& detail, const engine::Asset<engine::Texture>&);
};
