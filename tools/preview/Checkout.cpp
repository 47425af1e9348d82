#include "preview/Checkout.h"

#include <cstdio>
#include <cstdlib>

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
    if (std::filesystem::exists("build/content/built.json")) return;
    std::fputs("There is no content yet; build it first: tools/build game content\n", stderr);
    std::exit(1);
}

std::filesystem::path FromCaller(const std::filesystem::path& path) { return Caller() / path; }

}  // namespace preview
