// What the player has done. The tree of counters lives here while the record is in use.
#pragma once
#include "foundation/formula/Formula.h"
#include "foundation/time/Time.h"
#include "player/record/Record.h"
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class DailyLoin {  // the days on which the player came
public:
    explicit DailyLoin(const Model::DailyLogin& daily) : daily(daily) {}
    const Model::DailyLogin& Raw() const { return daily; }
    bool IsClaim() const { return daily.IsClaim; }
    std::int32_t Value() const { return daily.Value; }
    Service::DateTime Time() const { return Service::Time::UnixTimeStampToDateTime(daily.Timestamp); }
    Service::DateTime TimeReset() const;  // from then on the next day counts
    // True also if the last day is in the future: the clock was wrong then.
    bool IsOver(const Service::DateTime& now) const;

private:
    const Model::DailyLogin& daily;
};

class Record : public ParentInspector {
public:
    explicit Record(UserData&);

    const std::vector<Model::MatchHistory>& MatchHistory() const { return Model().MatchHistory; }
    const std::vector<Model::BlackList>& BlackList() const { return Model().BlackList; }
    const std::vector<Model::EventRewards>& EventRewards() const { return Model().EventRewards; }
    const User::UserShopPurchase& UserPurchase() const { return Model().UserShopPurchase; }
    const core::Dict<std::string>& TutorialLessons() const { return Model().TutorialLessons; }
    const core::Dict<std::string>& Contacts() const { return Model().Contacts; }
    DailyLoin DailyLogin() const { return DailyLoin(Model().DailyLogin); }

    Service::Formula Memo;

private:
    const Model::Record& Model() const;
};

}  // namespace User::Inspector
