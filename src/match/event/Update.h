// Results that come by themselves, outside of walks and actions.
#pragma once
#include "foundation/formula/Formula.h"

class PlayingData;

namespace EventRenderManager::Update {

void Call(Service::Formula records);
void Callback(PlayingData* sender, const Service::Formula&, std::int32_t number);

}  // namespace EventRenderManager::Update
