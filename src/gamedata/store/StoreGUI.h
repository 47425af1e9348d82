// Icons and small parts that many screens share.
//
//     label->texture = Store::GUI().img.icon_Lock;
#pragma once
#include "engine/Behaviour.h"
#include "engine/draw/Material.h"
#include "engine/widgets/Sprite.h"
#include "gamedata/store/StoreObject.h"

// Holds shared originals and has no methods of its own. Pictures can be used directly, while a
// StoreObject is a template that a screen copies, for example with CreatedAt, before it shows it.
class StoreGUI : public engine::Behaviour {
public:
    // Has its own field list, so a new icon is added here and there; the list of StoreGUI names
    // only img and stays the same.
    struct ImageStore {
        using Image = engine::Asset<engine::Texture>;
        Image icon_Unkwon;  // for things without a picture
        Image icon_Unkwon_pocketItem, icon_Unkwon_material, icon_Festival, icon_Savior, icon_Alpha, icon_Ping, icon_DeadPing, icon_Hp,
            icon_Rampage, icon_Flag, icon_Find, icon_Walk, icon_Stay, icon_Warning, icon_Lock, icon_MissionDefault, icon_UserDefault,
            icon_Damage;
        FIELDS(icon_Unkwon, icon_Unkwon_pocketItem, icon_Unkwon_material, icon_Festival, icon_Savior, icon_Alpha, icon_Ping, icon_DeadPing,
               icon_Hp, icon_Rampage, icon_Flag, icon_Find, icon_Walk, icon_Stay, icon_Warning, icon_Lock, icon_MissionDefault,
               icon_UserDefault, icon_Damage);
    };
    struct CategoryHeaderData {  // a heading in the shop and the exchange
        // The key of the heading. There is no search function here, so the code that reads the
        // list compares the key itself and has to deal with a category that has no entry.
        std::string category;
        engine::Asset<engine::Texture> img_icon;
        FIELDS(category, img_icon);
    };

    ImageStore img;
    StoreObject pMessageWaitingRoom;
    // A list of assets without keys, so an entry can be told apart only by its position or its
    // sprite.
    std::vector<engine::Asset<engine::Sprite>> EmoSprites;
    // Parts shown over the board and around it.
    StoreObject pConfirmTakeAction, pMessageArena, pPing, pDeadPing, pRedAlert, pPIN, pWarning, pNotmove, pRampagePoint2D, pFlag2D,
        PassiveDetail, OtherPassiveDetail, OtherPassiveDetail_Grid, pRampagePoint3D, pPlayerName3D, pText3D, pConfirm3D, pEye3D;
    engine::Asset<engine::Material> mat_GrayIcon;
    StoreObject pHttpDownload, pCaptureBlur;
    std::vector<CategoryHeaderData> shopCategoryHeaderDatas;

    // Parts are connected by name, so a renamed member has to be renamed here too.
    FIELDS_AFTER(engine::Behaviour, img, pMessageWaitingRoom, EmoSprites, pConfirmTakeAction,
                 pMessageArena, pPing, pDeadPing, pRedAlert, pPIN, pWarning, pNotmove, pRampagePoint2D, pFlag2D, PassiveDetail,
                 OtherPassiveDetail, OtherPassiveDetail_Grid, pRampagePoint3D, pPlayerName3D, pText3D, pConfirm3D, pEye3D, mat_GrayIcon,
                 pHttpDownload, pCaptureBlur, shopCategoryHeaderDatas);
};
