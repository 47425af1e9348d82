// A goal that is measured on the counters: "five wins from now on", "ten heroes". Missions and achievements are such goals.
//
//     const auto request = MemoRequestData::GetMissionRequestData(user, "arena/@allchar/mode_ffa/win", 5, {}, MemoRequestData::fromNow);
//     if (request.isCompleted()) ...
#pragma once
#include "player/UserData.h"

class MemoRequestData {
public:
    static constexpr double fromNow = -1;  // as a start

    MemoRequestData() = default;
    static MemoRequestData GetMissionRequestData(User::UserData&, std::string key, double goal, std::string defineName, double start);
    static MemoRequestData GetAchivementRequestData(User::UserData&, std::string key, double goal, std::string defineName = {});

    double Progress() const;
    bool isCompleted() const { return Progress() >= Value; }
    float PercentToComplete() const { return MaxValue > 0 ? float(Progress() / MaxValue) : 0; }

    std::string Key;  // a path, or several with commas: their sum
    double Value = 0, StartValue = 0, MaxValue = 0;
    std::string DefineName;

private:
    MemoRequestData(User::UserData&, std::string key, double goal, std::string defineName);
    double Sum(const User::UserData&) const;

    std::weak_ptr<User::UserData> m_userData;
};
