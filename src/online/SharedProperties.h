// This client's copy of properties that several clients write.
//
// This client's writes show at once. Until the server has confirmed the last write of a key, other values that arrive for it are
// ignored: an old one must not bring a spent card back. In the end all copies are equal.
#pragma once
#include "wire/Properties.h"

namespace online {

using wire::Change;
using wire::Changes;
using wire::Value;

class SharedProperties {
public:
    SharedProperties() = default;
    explicit SharedProperties(const Changes&);

    const Value* Find(std::string_view key) const { return held.Find(key); }
    Changes All() const { return held.All(); }
    std::string_view Refusal(const Changes& c, wire::PropertyLimits limits) const { return held.Refusal(c, limits); }

    // Shows a value that will be written a little later.
    void Announce(const Change&);
    void Write(const Changes&);
    void Confirm(const Changes& written);
    void Refuse(const Changes& written, const Changes& kept, const std::vector<std::string>& missing);
    void Receive(const Changes&);

private:
    struct UnderWay {
        int writes = 0;
        bool isAnnounced = false;
    };
    void Settle(const Changes& written);

    wire::Properties held;
    std::unordered_map<std::string, UnderWay> underWay;
};

}  // namespace online
