/*
 * Loads the permanent items and lists them by kind. Filtering keeps the order of the table, which
 * matters because the first item of a kind is the one used by default.
 */
#include "gamedata/heroes/DurableData.h"

#include "gamedata/delivery/LoadAssetsCenter.h"

bool DurableData::PushData(const GameData& row) {
    initData(row, "DurableID");
    if (!isEnable) return false;
    ReadColumns(row);
    // Read by hand because the column and the field differ in the case of a letter.
    row.GetValue("DurableType", Durabletype);
    return true;
}

engine::Texture* DurableData::Icon() const {
    // Pictures lie in a folder for each kind, as in "Shovel/" followed by the ID.
    return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Durable, std::string(core::NameOf(Durabletype)) + '/' + ID);
}

DurableData::List DurableData::GetDurableDatas(DurableType type) {
    List list = DurableDatas.All();
    std::erase_if(list, [type](const DurableData* one) { return one->Durabletype != type; });
    return list;
}
DurableData::List DurableData::GetDurableDatasAvailable(DurableType type) {
    List list = GetDurableDatas(type);
    std::erase_if(list, [](const DurableData* one) { return !one->Available; });
    return list;
}
