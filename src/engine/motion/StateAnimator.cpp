/*
 * Runs one state per chart layer and blends their clips into one pose. On each step a layer may
 * take one open way to another state, then its clips advance and go into the pose, which is shown
 * once after the last layer. Enter() is the single place where a state changes, for ways, Play(),
 * SetClip() and enabling alike. Flags and numbers are merely stored when set; the next step tests
 * them.
 */
#include "engine/motion/StateAnimator.h"

#include "engine/Log.h"

namespace engine {

void StateAnimator::Enabled() {
    Mover::Enabled();
    // Does nothing the first time, as Begin() hasn't made the layers yet.
    for (Layer& layer : layers) Enter(layer, layer.plan->states.front(), 0, 0);
}

void StateAnimator::Disabled() {
    Mover::Disabled();
    Stop();
    // Cleared here and not in Enabled(), so numbers that are set while it is off still count when
    // it is switched on.
    numbers.clear();
}

void StateAnimator::Begin() {
    if (!layers.empty() || !chart) return;
    // Layers without states are left out, so layer numbers count the others only. Each layer
    // points into the chart.
    for (const StateChart::Layer& plan : chart->layers)
        if (!plan.states.empty()) Enter(layers.emplace_back(Layer{.plan = &plan}), plan.states.front(), 0, 0);
}

float StateAnimator::Layer::GetWeight() const {
    float weight = 1;
    for (const Leaving& each : leaving) weight -= each.weight;
    return weight;
}

// Fades from the current pose, even in the middle of another fade.
void StateAnimator::Enter(Layer& layer, const StateChart::State& state, float from, float fade) {
    // The current run joins the leaving ones with the weight it has now, so they add up to 1 and
    // the new state begins at 0. Halfway from A to B, a fade of 0.2 to C lets A and B leave with
    // 0.5 each, at 2.5 per second. Without a fade the list is empty, and the division below isn't
    // reached.
    if (fade > 0) layer.leaving.push_back({layer.run, layer.GetWeight(), 0});
    else layer.leaving.clear();
    for (Layer::Leaving& each : layer.leaving) each.perSecond = each.weight / fade;
    layer.state = &state;
    layer.run.clip = GetClip(state.clip);
    // The clip must be set first, as the length is taken from it.
    layer.run.Start(from * layer.run.GetLength());
}

bool StateAnimator::Play(std::string_view name, float from) {
    Begin();
    for (Layer& layer : layers)
        if (const StateChart::State* state = layer.plan->Find(name)) {
            Enter(layer, *state, from, state->fade);
            return true;
        }
    LogWarning(GetNode()->GetPath() + " has no state " + std::string(name));
    return false;
}

void StateAnimator::Stop() {
    for (Layer& layer : layers) layer.run.Stop();
}

bool StateAnimator::IsPlaying() const {
    return std::ranges::any_of(layers, [](const Layer& l) { return l.run.IsPlaying(); });
}
std::string StateAnimator::GetState(std::size_t layer) const { return layer < layers.size() ? layers[layer].state->name : ""; }
float StateAnimator::GetShare(std::size_t layer) const { return layer < layers.size() ? layers[layer].run.GetShare() : 0; }
float StateAnimator::GetLength(std::size_t layer) const { return layer < layers.size() ? layers[layer].run.GetLength() : 0; }

void StateAnimator::SetNumber(std::string_view name, std::int32_t value) {
    if (chart && !chart->FindParameter(name)) LogWarning(GetNode()->GetPath() + " has no flag or number " + std::string(name));
    // Stored even after the warning.
    numbers[name] = value;
}
std::int32_t StateAnimator::GetNumber(std::string_view name) const {
    const std::int32_t* value = numbers.Find(name);
    return value ? *value : 0;
}

void StateAnimator::SetClip(std::string_view name, Clip* clip) {
    own[name] = clip;
    // Setting the clip that already plays doesn't restart it.
    for (Layer& layer : layers)
        if (layer.state->clip == name && layer.run.clip != Ref(clip)) Enter(layer, *layer.state, 0, 0);
}

Clip* StateAnimator::GetClip(std::string_view name) const {
    // An entry that holds null also counts: the state then plays no clip, and neither the list nor
    // a file is tried.
    if (const Ref<Clip>* mine = own.Find(name)) return mine->Get();
    for (const auto& clip : clips)
        if (clip && clip->GetName() == name) return clip.Get();
    return Load<Clip>("clips/" + std::string(name));
}

bool StateAnimator::HasEvent(std::string_view clip, std::string_view method) const {
    const Clip* found = GetClip(clip);
    return found && found->HasEvent(method);
}

bool StateAnimator::IsOpen(const StateChart::Way& way, const Layer& layer) const {
    if (way.isAtEnd && !layer.run.HasEnded()) return false;
    // Without conditions this is true, so a way with just "at end" opens when the clip has ended.
    return std::ranges::all_of(way.conditions, [&](const auto& c) { return c.IsMet(GetNumber(c.parameter)); });
}

const StateChart::Way* StateAnimator::FindWay(const Layer& layer) const {
    // Ways from any state go first, in the order of the chart. The current state is skipped, since
    // a condition that stays true would restart it on every step.
    for (const StateChart::Way& way : layer.plan->fromAny)
        if (way.to != layer.state->name && IsOpen(way, layer)) return &way;
    for (const StateChart::Way& way : layer.state->ways)
        if (IsOpen(way, layer)) return &way;
    return nullptr;
}

void StateAnimator::Advance(Layer& layer, float seconds) {
    const StateChart::State* const state = layer.state;
    for (Layer::Leaving& each : layer.leaving) {
        each.run.Advance(*GetNode(), seconds, false);
        each.weight -= each.perSecond * seconds;
    }
    std::erase_if(layer.leaving, [](const auto& each) { return each.weight <= 0; });
    // Comes last because its events may call Play(), which changes the list of leaving runs. The
    // state's speed applies to its clip but not to the fades.
    layer.run.Advance(*GetNode(), seconds * state->speed);
}

void StateAnimator::Move() {
    Begin();
    const float step = MotionStep(clock, *GetNode()) * speed;
    for (std::size_t i = 0; i < layers.size(); ++i) {
        // The state is sure to be found: the reader of the chart refuses ways to unknown ones.
        if (const StateChart::Way* way = FindWay(layers[i])) Enter(layers[i], *layers[i].plan->Find(way->to), 0, way->fade);
        Advance(layers[i], step);
        if (!IsRunning()) return;  // an event ended it
        const Layer& layer = layers[i];
        for (const Layer::Leaving& each : layer.leaving)
            if (each.run.clip) pose.Add(*each.run.clip, each.run.GetTime(), each.weight);
        // The weights of one layer add up to 1. Where two layers move the same channel of a bone,
        // they reach 2 and the pose takes the average.
        if (layer.run.clip) pose.Add(*layer.run.clip, layer.run.GetTime(), layer.GetWeight());
    }
    pose.Show(*GetNode());
}

}  // namespace engine
