// Looks for settings that a release must not have.
//
//     for (const auto& report : BuildVerify::GetList()) ...
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include <string>
#include <vector>

namespace BuildVerify {

struct Report {
    std::string Header, Message;
};
std::vector<Report> GetList();
void Verify();  // writes the findings to the log

}  // namespace BuildVerify
