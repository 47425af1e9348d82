// Players' objects. FieldRules.h says who may read and change what. All of this runs at a Desk.
#pragma once
#include "services/game/Desk.h"
#include "wire/Objects.h"

namespace services::objects {

using game::Desk;

wire::objects::ObjectList Create(Desk&, const wire::objects::Create&);
wire::objects::ObjectList Find(Desk&, const wire::objects::Query&);

// Called for every profile that has changed, as its owner sees it, once the change is safe.
using Changed = std::function<void(const std::vector<std::string>& users, const wire::objects::Object&)>;
wire::objects::Saved Save(Desk&, const wire::objects::Save&, const Changed&);

}  // namespace services::objects
