// build-content [CONTENT ASSETS]: builds changed content, shows the progress in one line and reports every fault with
// file and line. Exits with 1 if there was one.
#include <unistd.h>

#include <chrono>
#include <cstdio>

#include "builder/Builder.h"

namespace {

void ShowProgress(double done, const std::string& name) {
    static const bool isScreen = isatty(STDERR_FILENO);
    if (isScreen) std::fprintf(stderr, "\r\x1b[KBuilding content: %.0f %% (%.60s)", done * 100, name.c_str());
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 1 && count != 3) {
        std::fprintf(stderr, "Usage: build-content [CONTENT ASSETS], two folders; without them content and build/content\n");
        return 2;
    }
    using namespace builder;
    const auto start = std::chrono::steady_clock::now();
    Builder work(Folder(count == 3 ? arguments[1] : "content"), Folder(count == 3 ? arguments[2] : "build/content"), AllSteps());
    work.onProgress = ShowProgress;
    const Report report = work.Run();

    if (isatty(STDERR_FILENO)) std::fprintf(stderr, "\r\x1b[K");
    for (const Fault& fault : report.faults) std::fprintf(stderr, "%s\n", fault.Message().c_str());
    if (report.made) {
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
        std::fprintf(stderr, "Content: %d built in %.1f s, %d unchanged\n", report.made, time.count(), report.kept);
    }
    return report.faults.empty() ? 0 : 1;
}
