// An object of the object server as the game has it. What is set here stays here until it is saved, and a save sends only that.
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

    wire::objects::Object server;  // as it was last heard
    core::Json changed = core::Json::Object();
    std::map<std::string, Ref, std::less<>> objects;  // those that its fields point to, as far as they came along
};
