// One run of the program, in its own process. It begins at once; the destructor waits for its end. Failures and leaks inside
// it fail the test, too.
#pragma once
#include <gtest/gtest.h>

#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <functional>

class Life {
public:
    explicit Life(const std::function<void()>& run) {
        std::fflush(nullptr);
        process = ::fork();
        if (process != 0) return;
        ::prctl(PR_SET_PDEATHSIG, SIGKILL);
        try {
            run();
        } catch (const std::exception& e) {
            ADD_FAILURE() << e.what();
        }
        std::exit(testing::Test::HasFailure());
    }
    ~Life() {
        int status = -1;
        ::waitpid(process, &status, 0);
        EXPECT_TRUE(status == 0 || testing::Test::HasFailure()) << "the game did not end well";
    }
    Life(const Life&) = delete;
    void Signal(int signal) const { ::kill(process, signal); }

private:
    pid_t process;
};
