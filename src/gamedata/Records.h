// All records of one game-data table, in its order.
//
//     Records<ActionData> actions{"ActionID"};
//     actions.Load(table);
//     if (ActionData* dig = actions.Find("act_dig")) ...
//
// A record keeps its address when the table is loaded again: it is updated in place. One whose row is gone or disabled
// leaves the list and has isEnable false, but pointers to it stay valid.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "gamedata/GameDataTable.h"

template <class T> class Records {
public:
    explicit Records(std::string_view k) : keyColumn(k) {}

    // Calls T::PushData for each row, and leaves out those that it refuses. Earlier rows are in the list by then.
    void Load(const GameDataTable& table) {
        list.clear();
        for (Kept& k : kept) k.isRead = false;
        for (const GameData& row : table.GetTable()) {
            T* record = PlaceFor(row.GetValue(keyColumn));
            if (record->PushData(row)) list.push_back(record);
        }
        for (Kept& k : kept)
            if (!k.isRead) k.record->isEnable = false;
    }

    T* Find(std::string_view id) const {  // the first of that ID, or none
        for (T* record : list)
            if (record->ID == id) return record;
        return nullptr;
    }
    std::vector<T*> FindEach(const std::vector<std::string>& ids) const {  // in the order of the IDs; unknown ones are left out
        std::vector<T*> found;
        for (const std::string& id : ids)
            if (T* record = Find(id)) found.push_back(record);
        return found;
    }
    const std::vector<T*>& All() const { return list; }

private:
    struct Kept {
        std::string id;
        std::unique_ptr<T> record;
        bool isRead;
    };

    T* PlaceFor(const std::string& id) {
        for (Kept& k : kept)
            if (!k.isRead && k.id == id) {
                k.isRead = true;
                T fresh;
                *k.record = std::move(fresh);
                return k.record.get();
            }
        return kept.emplace_back(id, std::make_unique<T>(), true).record.get();
    }

    std::string keyColumn;
    std::vector<T*> list;
    std::vector<Kept> kept;
};
