// Players' objects: who gets and changes what, FieldRules.h says. All of this runs at a Desk.
#pragma once
#include "services/game/Desk.h"
#include "wire/Objects.h"

namespace services::objects {

using game::Desk;

wire::objects::ObjectList Create(Desk&, const wire::objects::Create&);
wire::objects::ObjectList Find(Desk&, const wire::objects::Query&);

// Told of every profile that has changed, as its player sees it, once that is safe.
using Changed = std::function<void(const std::vector<std::string>& users, const wire::objects::Object&)>;
wire::objects::Saved Save(Desk&, const wire::objects::Save&, const Changed&);

}  // namespace services::objects
