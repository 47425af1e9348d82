// Everything that shows of one node, as a formula with one entry for each key: "localPosition", "label.fontSize"...
// The keys stand in one table in LayoutSnapshot.cpp, with what reads, writes and gates them.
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
