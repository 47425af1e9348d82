// A buff beside a player's card: its picture and the turns that it still lasts. Resting the pointer on it explains it.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

struct BuffData;
class PlayerBuff;

class BuffDisplayObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> ui_icon;
    engine::Ref<engine::Label> ui_duration;
    engine::Ref<engine::Node> t_duration;

    void Init(const BuffData&);
    void OnUpdate(const PlayerBuff&);
    const BuffData& buffData() const { return *m_buffData; }

    FIELDS_AFTER(engine::Behaviour, ui_icon, ui_duration, t_duration);

private:
    const BuffData* m_buffData = nullptr;
};
