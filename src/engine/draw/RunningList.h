// The behaviours of one kind that run now, in the order in which they began: what a picture is made of.
#pragma once
#include <vector>

#include "engine/Scene.h"

namespace engine {

template <class T> class RunningList {
public:
    static const std::vector<T*>& Get() {
        // A destroyed behaviour gets Disabled() only at the end of the frame, but is removed from the list at once.
        static std::uint32_t version = 0;
        if (version != GetTreeVersion()) std::erase_if(List(), [](const T* t) { return !t->IsAlive(); });
        version = GetTreeVersion();
        return List();
    }
    static void Add(T* t) { List().push_back(t); }
    static void Remove(T* t) { std::erase(List(), t); }

private:
    static std::vector<T*>& List() {
        static auto* list = new std::vector<T*>;  // never destroyed: nodes may go after the statics
        return *list;
    }
};

}  // namespace engine
