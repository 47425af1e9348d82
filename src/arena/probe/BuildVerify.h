// Looks for settings that a release must not have.
//
//     for (const auto& report : BuildVerify::GetList()) ...
// Nothing in the game uses it today: it is there for what is to come.
#pragma once
#include <string>
#include <vector>

namespace BuildVerify {

struct Report {
    std::string Header, Message;
};
std::vector<Report> GetList();
void Verify();  // into the log

}  // namespace BuildVerify
