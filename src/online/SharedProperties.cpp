/*
 * Shows local writes at once and counts, for each key, those still unanswered; while a key has an
 * entry in underWay, values from outside do not replace the shown one.
 */
#include "online/SharedProperties.h"

namespace online {

SharedProperties::SharedProperties(const Changes& all) {
    for (const Change& c : all) held.Set(c);
}

void SharedProperties::Announce(const Change& change) {
    held.Set(change);
    underWay[change.key].isAnnounced = true;
}

void SharedProperties::Write(const Changes& changes) {
    for (const Change& c : changes) {
        held.Set(c);
        UnderWay& u = underWay[c.key];
        ++u.writes;
        u.isAnnounced = false;
    }
}

void SharedProperties::Settle(const Changes& written) {
    for (const Change& c : written) {
        const auto u = underWay.find(c.key);
        // After two writes of "turn", the first answer leaves 1 and the entry stays; the second
        // removes it, unless a newly announced value still waits for its Write().
        if (u != underWay.end() && --u->second.writes <= 0 && !u->second.isAnnounced) underWay.erase(u);
    }
}

void SharedProperties::Confirm(const Changes& written) { Settle(written); }

void SharedProperties::Refuse(const Changes& written, const Changes& kept, const std::vector<std::string>& missing) {
    // Must come first: kept values get in only once the key's entry is gone.
    Settle(written);
    Receive(kept);
    for (const std::string& key : missing)
        if (!underWay.contains(key)) held.Remove(key);
}

void SharedProperties::Receive(const Changes& changes) {
    for (const Change& c : changes)
        if (!underWay.contains(c.key)) held.Set(c);
}

}  // namespace online
