// Writes the names of failed tests into the file that FAILED_TESTS names: "again SUITE.TEST" for those that waited for other
// processes, which a busy machine can slow down, and "fault SUITE.TEST" for all others. `./test` repeats the former.
#include <gtest/gtest.h>

#include <sys/resource.h>

#include <cstdlib>
#include <fstream>
#include <sstream>

namespace {

// Grows whenever a child process has ended.
long PagesOfChildren() {
    rusage used{};
    ::getrusage(RUSAGE_CHILDREN, &used);
    return used.ru_minflt;
}

struct FailedTests : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { before = PagesOfChildren(); }
    void OnTestEnd(const testing::TestInfo& test) override {
        if (!test.result()->Failed()) return;
        names << (PagesOfChildren() > before ? "again " : "fault ") << test.test_suite_name() << '.' << test.name() << '\n';
    }
    void OnTestProgramEnd(const testing::UnitTest&) override {  // so a program that crashes leaves no names
        if (const char* file = std::getenv("FAILED_TESTS")) std::ofstream(file) << names.str();
    }
    std::ostringstream names;
    long before = 0;
};

const bool isListening = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new FailedTests);
    return true;
}();

}  // namespace
