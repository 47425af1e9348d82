// The game's copy of an object on the object server. Changes stay local until they are saved, and a save sends only them.
#pragma once
#include <map>
#include <memory>

#include "wire/Objects.h"

struct ParseObject {
    using Ref = std::shared_ptr<ParseObject>;

    explicit ParseObject(wire::objects::Object from) : server(std::move(from)) {}

    const core::Json& operator[](std::string_view key) const {
        const core::Json* own = changed.Find(key);
        return own ? *own : server.fields[key];
    }
    void Set(std::string_view key, core::Json value) { changed.Set(key, std::move(value)); }

    wire::objects::Object server;  // as last received
    core::Json changed = core::Json::Object();
    std::map<std::string, Ref, std::less<>> objects;  // those that its fields point to, if they were sent along
};
