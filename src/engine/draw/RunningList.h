// The behaviours of one kind that run now, in the order in which they began: what a picture is made of.
#pragma once
#include <vector>

namespace engine {

template <class T> class RunningList {
public:
    static const std::vector<T*>& Get() { return List(); }
    static void Add(T* t) { List().push_back(t); }
    static void Remove(T* t) { std::erase(List(), t); }

private:
    static std::vector<T*>& List() {
        static auto* list = new std::vector<T*>;  // never destroyed: nodes may go after the statics
        return *list;
    }
};

}  // namespace engine
