// Reads and changes values of a saved game by paths like "Currency.Coin".
#pragma once
#include <iostream>
#include <sstream>

#include "player/record/GameData.h"

inline void Print(const std::string& text) { std::cout << text << std::endl; }

// Takes one step per dot: a number picks an item of a list, a name picks a member of an object. An
// empty path gives the whole value. The result points into "all" and is valid only as long as that
// is.
inline core::Json* Find(core::Json& all, const std::string& path) {
    core::Json* at = &all;
    std::istringstream steps(path);
    for (std::string step; std::getline(steps, step, '.');) {
        if (at->IsList() && std::size_t(std::atoi(step.c_str())) < at->Size()) at = &at->items[std::size_t(std::atoi(step.c_str()))];
        else if (at->IsObject() && at->Find(step)) at = &at->Member(step);
        else return nullptr;
    }
    return at;
}

inline void Show(const User::Model::GameData& data, const std::string& path) {
    core::Json all = core::Json::Parse(core::ToJson(data));
    const core::Json* part = Find(all, path);
    Print(part ? core::ToJson(*part, {.indent = true}) : "the record has no " + path);
}

// Changes a JSON copy and reads it back into the data as the last step, so a path that doesn't
// exist leaves the data as it was.
inline bool Set(User::Model::GameData& data, const std::string& path, const std::string& value) {
    core::Json all = core::Json::Parse(core::ToJson(data));
    core::Json* part = Find(all, path);
    if (!part) {
        Print("the record has no " + path);
        return false;
    }
    *part = core::Json::Parse(value, "value");
    core::FromJson(core::ToJson(all), data);
    return true;
}
