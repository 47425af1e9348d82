// What a test logs is printed only if it fails, or if the program crashes in it.
#include <gtest/gtest.h>

#include <cstdio>
#include <string>

#include "engine/Log.h"

extern "C" void __sanitizer_set_death_callback(void (*)()) __attribute__((weak));

namespace {

std::string kept;

void Print() { std::fwrite(kept.data(), 1, kept.size(), stderr); }

struct KeptLog : testing::EmptyTestEventListener {
    KeptLog() {
        if (__sanitizer_set_death_callback) __sanitizer_set_death_callback(Print);
    }
    void OnTestStart(const testing::TestInfo&) override {
        engine::SetLogWriter([](const std::string& line) { kept += line + '\n'; });
    }
    void OnTestEnd(const testing::TestInfo& test) override {
        engine::SetLogWriter({});
        if (test.result()->Failed()) Print();
        kept.clear();
    }
};

const bool isKept = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new KeptLog);
    return true;
}();

}  // namespace
