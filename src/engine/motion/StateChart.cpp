/*
 * Reads the text of a chart into layers, states, ways and parameters, and answers lookups in them.
 * Reading takes two passes: the lines fill the chart while ways are set aside, then the ways are
 * attached to their states, so a way may name a state that is written further down. A bad line is
 * noted and reading goes on; at the end the noted faults are thrown together from the constructor,
 * so no chart with known faults comes into being.
 */
#include "engine/motion/StateChart.h"

#include <algorithm>
#include <charconv>
#include <sstream>

namespace engine {
namespace {

// Ends the reading of one line or way. ChartReader::Try() turns it into a fault with the line's
// number, so it doesn't leave the reader.
struct BadLine : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The words of one line, taken from the front.
class Line {
public:
    // Without a '#', find() gives npos and the whole text is kept. One word is read ahead, so that
    // Take() can test it.
    explicit Line(const std::string& text) : in(text.substr(0, text.find('#'))) { Next(); }

    bool IsEmpty() const { return now.empty(); }
    // Moves on only if the word fits, so callers can try one keyword after another.
    bool Take(std::string_view word) {
        if (now != word) return false;
        Next();
        return true;
    }
    std::string Word(const char* what) {
        if (IsEmpty()) throw BadLine(std::string("expected ") + what + " at the end of the line");
        std::string word = now;
        Next();
        return word;
    }
    float Number(const char* what) {
        const std::string word = Word(what);
        float number = 0;
        // The number must fill the whole word: "0.2s" is refused because reading stops at the s.
        if (std::from_chars(word.data(), word.data() + word.size(), number).ptr != word.data() + word.size())
            throw BadLine(std::string("expected ") + what + ", found " + word);
        return number;
    }

private:
    void Next() {
        // At the end of the stream >> leaves the string as it is, so without this the last word
        // would stay and the line would never become empty.
        now.clear();
        in >> now;
    }
    std::istringstream in;
    std::string now;
};

// Fills a chart line by line.
class ChartReader {
public:
    explicit ChartReader(ChartPlan& c) : chart(c) {}

    void ReadAll(std::string_view text) {
        std::istringstream in{std::string(text)};
        std::string words;
        for (line = 1; std::getline(in, words); ++line) Try([&] { ReadLine(Line(words)); });
        for (const auto& [state, way, at] : ways) {
            // Faults found in this pass get the number of the line where the way was written.
            line = at;
            Try([&] { AddWay(state, way); });
        }
        // Later layers may be empty; the animator leaves them out.
        if (chart.layers.empty() || chart.layers.front().states.empty()) faults.push_back({1, "a chart needs a layer with a state"});
        if (!faults.empty()) throw ChartPlan::Faults(std::move(faults));
    }

private:
    struct ReadWay {
        // An index, because the list of layers still grows while ways are gathered.
        std::pair<std::size_t, std::string> from;  // layer and state
        ChartPlan::Way way;
        int line;
    };

    template <class F> void Try(F read) {
        try {
            read();
        } catch (const BadLine& fault) {
            faults.push_back({line, fault.what()});
        }
    }

    void ReadLine(Line words) {
        // Blank lines and lines with just a comment end up here.
        if (words.IsEmpty()) return;
        if (words.Take("flag")) chart.parameters.push_back({words.Word("a name"), true});
        else if (words.Take("number")) chart.parameters.push_back({words.Word("a name"), false});
        else if (words.Take("layer")) chart.layers.push_back({.name = words.Word("a name")});
        else if (chart.layers.empty()) throw BadLine("expected flag, number or layer first");
        else if (words.Take("state")) ReadState(words);
        else ReadWayLine(words);
        // Also catches options in the wrong order: in "state hit fade 0.06 speed 2" the word speed
        // is left over.
        if (!words.IsEmpty()) throw BadLine("unexpected " + words.Word(""));
    }

    void ReadState(Line& words) {
        ChartPlan::State state{.name = words.Word("a name")};
        // Names must differ within a layer only; two layers may have a state of the same name.
        if (chart.layers.back().Find(state.name)) throw BadLine("a second state " + state.name);
        state.clip = words.Take("clip") ? words.Word("a clip") : state.name;
        if (words.Take("speed")) state.speed = words.Number("a speed");
        if (words.Take("fade")) state.fade = words.Number("seconds");
        chart.layers.back().states.push_back(std::move(state));
    }

    void ReadWayLine(Line& words) {
        const std::string from = words.Word("a state");
        if (!words.Take("to")) throw BadLine("expected \"" + from + " to\" a state");
        ChartPlan::Way way{.to = words.Word("a state")};
        while (words.Take("when") || words.Take("and")) way.conditions.push_back(ReadCondition(words));
        if (words.Take("at")) way.isAtEnd = words.Take("end") ? true : throw BadLine("expected \"at end\"");
        if (words.Take("fade")) way.fade = words.Number("seconds");
        if (way.conditions.empty() && !way.isAtEnd) throw BadLine("a way needs \"when\" or \"at end\"");
        // A way belongs to the layer most recently begun above it.
        ways.push_back({{chart.layers.size() - 1, from}, std::move(way), line});
    }

    ChartPlan::Condition ReadCondition(Line& words) {
        using Is = ChartPlan::Condition::Is;
        ChartPlan::Condition condition;
        // For a flag the test stays "equal", so "when fly" asks for 1 and "when not fly" for 0.
        if (words.Take("not")) condition.value = 0;
        condition.parameter = words.Word("a flag or number");
        // Unlike states, parameters must be declared above the line that uses them.
        const ChartPlan::Parameter* parameter = chart.FindParameter(condition.parameter);
        if (!parameter) throw BadLine("no flag or number " + condition.parameter);
        if (parameter->isFlag) return condition;
        condition.is = words.Take("is")      ? Is::equal
                       : words.Take("not")   ? Is::other
                       : words.Take("above") ? Is::above
                       : words.Take("below") ? Is::below
                                             : throw BadLine("expected is, not, above or below");
        condition.value = std::int32_t(words.Number("a whole number"));
        return condition;
    }

    void AddWay(const std::pair<std::size_t, std::string>& from, const ChartPlan::Way& way) {
        ChartPlan::Layer& layer = chart.layers[from.first];
        // The target must be in the same layer. StateAnimator::Move() relies on this and uses the
        // found state without a test.
        if (!layer.Find(way.to)) throw BadLine("no state " + way.to);
        // "any" is taken as the keyword here even if a state has that name.
        if (from.second == "any") return layer.fromAny.push_back(way);
        const ChartPlan::State* state = layer.Find(from.second);
        if (!state) throw BadLine("no state " + from.second);
        // Find() is const, but the state belongs to the chart being filled, so it may be changed.
        const_cast<ChartPlan::State*>(state)->ways.push_back(way);
    }

    ChartPlan& chart;
    std::vector<ReadWay> ways;
    std::vector<ChartPlan::Fault> faults;
    int line = 0;
};

std::string Join(const std::vector<ChartPlan::Fault>& faults) {
    std::string all;
    for (const auto& fault : faults) all += (all.empty() ? "line " : "\nline ") + std::to_string(fault.line) + ": " + fault.text;
    return all;
}

}  // namespace

// The base is built before the list, so the message is made while l still holds the faults.
ChartPlan::Faults::Faults(std::vector<Fault> l) : std::runtime_error(Join(l)), list(std::move(l)) {}

ChartPlan::ChartPlan(std::string_view text) { ChartReader(*this).ReadAll(text); }

bool ChartPlan::Condition::IsMet(std::int32_t now) const {
    switch (is) {
        case Is::equal: return now == value;
        case Is::other: return now != value;
        case Is::above: return now > value;
        case Is::below: return now < value;
    }
    return false;
}

// The pointer leads into the list and holds until that changes; null when no state has the name.
const ChartPlan::State* ChartPlan::Layer::Find(std::string_view wanted) const {
    const auto found = std::ranges::find(states, wanted, &State::name);
    return found == states.end() ? nullptr : &*found;
}

const ChartPlan::Parameter* ChartPlan::FindParameter(std::string_view wanted) const {
    const auto found = std::ranges::find(parameters, wanted, &Parameter::name);
    return found == parameters.end() ? nullptr : &*found;
}

}  // namespace engine
