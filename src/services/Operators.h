// The operators' entrance: a local socket in the data folder that only the folder's owner can open.
// `./serve do ban Fox` sends {"ban", "Fox"} there and prints the answer.
#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <thread>
#include <vector>

namespace services {

class Front;

class Operators {
public:
    struct Outcome {
        bool isDone = true;
        std::string text;
    };
    using Answer = std::function<void(Outcome)>;
    // Runs on the front's network thread. The text of an exception is the answer. It may answer later, but must always do so.
    using Command = std::function<void(const std::vector<std::string>& arguments, const Answer&)>;

    Operators(const std::filesystem::path& folder, Front&);
    ~Operators() { Stop(); }
    void Add(std::string name, std::string usage, Command);  // before Start()
    void Start();
    void Stop();

    // The other end, for another process.
    static Outcome Ask(const std::filesystem::path& folder, const std::vector<std::string>& words);

private:
    void Listen();
    Outcome Do(std::vector<std::string> words);
    std::string Usage() const;

    struct Known {
        std::string usage;
        Command run;
    };
    std::map<std::string, Known> commands;
    const std::filesystem::path folder;
    Front& front;
    int listener = -1, wake[2] = {-1, -1};
    std::thread thread;
};

}  // namespace services
