#include "preview/Checkout.h"

namespace preview {
namespace {

std::filesystem::path& Caller() {
    static std::filesystem::path folder = std::filesystem::current_path();
    return folder;
}

}  // namespace

void EnterCheckout() {
    Caller();
    const auto tools = std::filesystem::canonical("/proc/self/exe").parent_path();  // build/game/tools
    std::filesystem::current_path(tools / "../../..");
}

std::filesystem::path FromCaller(const std::filesystem::path& path) { return Caller() / path; }

}  // namespace preview
