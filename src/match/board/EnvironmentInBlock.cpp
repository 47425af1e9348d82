/*
 * Ties the room's entries for one block to the objects that show them. Changes go to the entries
 * through EnvironmentManager::Tools, and the block's refresh then calls InitEnvironments, which
 * makes missing objects, updates present ones and removes those whose entry is gone. Objects are
 * found by the address of their data row, so there is at most one per row. Hooks may change
 * entries or objects in the middle of this, which is why loops run over copies and removed objects
 * are kept alive a little longer.
 */
#include "match/board/EnvironmentInBlock.h"

#include <algorithm>

#include "engine/Frame.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/counted/MatchEvent.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"

EnvironmentInBlock::~EnvironmentInBlock() = default;

// The list is parsed again only when the entries' text has changed. The returned reference is to
// the cache itself, so a caller that changes entries while looping must copy it first. Names
// without a data row are skipped, and rows of equal Queue keep the order of the entries.
const std::vector<EnvironmentData*>& EnvironmentInBlock::GetEnvironmentData() const {
    const std::string text = block.RoomBlockData.Environments.Text();
    if (text != listedText) {
        listedText = text;
        listed.clear();
        for (const auto& entry : block.RoomBlockData.Environments.Formula().GetFormulaDatas())
            if (EnvironmentData* data = EnvironmentData::GetEnvironmentData(entry->Name)) listed.push_back(data);
        std::ranges::stable_sort(listed, {}, &EnvironmentData::Queue);
    }
    return listed;
}

bool EnvironmentInBlock::IsHaveEnvironmentData(const EnvironmentData& data) const {
    return std::ranges::count(GetEnvironmentData(), &data) > 0;
}
Service::Formula::Entry EnvironmentInBlock::GetEnvironmentPlayingData(const EnvironmentData& data) const {
    return block.RoomBlockData.Environments.Formula().GetFormula(data.ID);
}

PlayingData* EnvironmentInBlock::GetPlayerMaker(const EnvironmentData& data) const {
    const auto entry = GetEnvironmentPlayingData(data);
    return entry->isHaveArg(EventKey::Environment::playermaker_iD)
               ? PlayingData::OfSeat(entry->GetArg(EventKey::Environment::playermaker_iD).Int())
               : nullptr;
}
// The instance ID is given only together with a maker; without one the result is empty.
std::string EnvironmentInBlock::GetinstanceID(const EnvironmentData& data) const {
    const auto entry = GetEnvironmentPlayingData(data);
    return entry->isHaveArg(EventKey::Environment::playermaker_iD) ? entry->GetArg(EventKey::Environment::instance_ID).String()
                                                                   : std::string();
}

void EnvironmentInBlock::OnPlayingAdd(EnvironmentData& data, PlayingData* maker, const Service::FormulaData* record) {
    // The entry is changed first, because the refresh reads the room to decide which objects to
    // make or remove.
    EnvironmentManager::Tools::Add(block, &data, maker, record);
    block.OnUpdate();
}
void EnvironmentInBlock::OnPlayingDes(const EnvironmentData& data) {
    EnvironmentManager::Tools::Des(block, data);
    block.OnUpdate();
}
void EnvironmentInBlock::OnPlayerUpdate(const EnvironmentData& data, std::string_view key, std::string_view value,
                                        std::string_view instanceID) {
    EnvironmentManager::Tools::Update(block, data, key, value, instanceID);
    block.OnUpdate();
}

void EnvironmentInBlock::InitEnvironments() {
    for (EnvironmentData* data : std::vector(GetEnvironmentData()))
        if (EnvironmentObj* object = Render(*data)) {
            object->onUpdate.CallAll();
            object->look->Update();
        }
    // Comes after the first loop, whose hooks may have removed entries. Objects made without an
    // entry are indestructible, and the unforced removal leaves them in place.
    for (EnvironmentObj* object : EnvironmentObjs())
        if (!block.RoomBlockData.Environments.Formula()[object->ev.ID].isHave) DesParentEnvironment(object, false);
}

// The object is listed before its hooks run: they may ask for this very refresh again.
EnvironmentObj* EnvironmentInBlock::Render(EnvironmentData& data, bool isIndestructible) {
    // An existing object is returned as it is: Init doesn't run again and isIndestructible isn't
    // applied to it.
    if (EnvironmentObj* there = GetParentEnvironmentObj(data)) return there;
    const auto made = std::make_shared<EnvironmentObj>(data, block);
    made->isIndestructible = isIndestructible;
    objects.push_back(made);
    MatchEvent::TrackEnvironment(data.ID);
    made->Init();
    // Looked up again because Init may have led to its removal; the result is then null.
    return GetParentEnvironmentObj(data);
}

EnvironmentObj* EnvironmentInBlock::AddParentEnvironment(EnvironmentData& data) { return Render(data, true); }

std::vector<EnvironmentObj*> EnvironmentInBlock::EnvironmentObjs() const {
    std::vector<EnvironmentObj*> all;
    for (const auto& object : objects) all.push_back(object.get());
    std::ranges::stable_sort(all, {}, [](const EnvironmentObj* e) { return e->ev.Queue(); });
    return all;
}
EnvironmentObj* EnvironmentInBlock::GetParentEnvironmentObj(const EnvironmentData& data) const {
    const auto found = std::ranges::find_if(objects, [&](const auto& o) { return &o->ev == &data; });
    return found == objects.end() ? nullptr : found->get();
}
// Takes the first match in the order of creation, not of Queue.
EnvironmentObj* EnvironmentInBlock::GetParentEnvironmentObj(CallEffect effect) const {
    const auto found = std::ranges::find_if(objects, [effect](const auto& o) { return o->ev.CallEffect == effect; });
    return found == objects.end() ? nullptr : found->get();
}
std::vector<EnvironmentObj*> EnvironmentInBlock::GetParentEnvironmentObjs(SummonType type) const {
    std::vector<EnvironmentObj*> found;
    for (const auto& object : objects)
        if (object->ev.SummonType == type) found.push_back(object.get());
    return found;
}

void EnvironmentInBlock::DesParentEnvironment(EnvironmentObj* object, bool isForce) {
    if (!object || (object->isIndestructible && !isForce)) return;
    const auto found = std::ranges::find(objects, object, [](const auto& o) { return o.get(); });
    if (found == objects.end()) return;
    const std::shared_ptr<EnvironmentObj> kept = *found;  // its own hooks may still run
    // Taken off the list before Des, so hooks no longer find it and a nested removal returns
    // without running Des twice.
    objects.erase(found);
    kept->Des(isForce);
    // The posted function holds a reference too, so the object lives at least as long as that
    // function.
    engine::Post([kept] {});
}
