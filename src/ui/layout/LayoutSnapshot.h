// Everything visible of one node, as a formula with one entry for each key: "localPosition", "label.fontSize"...
// A table in LayoutSnapshot.cpp lists the keys, with the functions that read and write them and the settings they depend on.
#pragma once
#include "core/Json.h"
#include "engine/Node.h"
#include "ui/layout/LayoutStyle.h"

namespace LayoutSnapshot {

Service::Formula Capture(engine::Node&);
void Restore(engine::Node&, const Service::Formula& snapshot, const LayoutStyle::Setting&);

core::Json ToJson(const Service::Formula& snapshot);
Service::Formula FromJson(const core::Json&);  // throws std::runtime_error for an unknown key or a wrong value

}  // namespace LayoutSnapshot
