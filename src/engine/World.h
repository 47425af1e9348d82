// The engine's own view of the scene: which objects step, wait or are to be removed. Game code uses Scene.h.
#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/Frame.h"
#include "engine/Guarded.h"
#include "engine/Scene.h"

namespace engine {

class World {
public:
    static World& Get();

    // Destroys everything and restarts all clocks, for tests that start from scratch. The modules' frame work stays.
    void Reset();

    // Nodes. A tree that is being built is outside the scene and nothing in it wakes. Finish() adds it to the scene and
    // wakes it, parents first; Discard() deletes it without calling any hooks.
    Node* Create(std::string name, Node* parent, bool isBuilding);
    void Finish(Node* root);
    void Discard(Node* root);
    Behaviour* Add(Node*, const BehaviourKind&);
    void ApplyActivity(Node*);
    void UpdateRunning(Behaviour*);
    void Destroy(Node*);
    void Destroy(Behaviour*);
    void DestroyAfter(Node*, double seconds);
    void Detach(Node*);
    void Attach(Node*, Node* parent);
    void Keep(Node*);

    void Queue(Behaviour*, std::string_view operation, Cause);
    void Queue(Behaviour*, std::function<void()>);

    // Routines.
    Running Start(Behaviour* host, Routine);
    void StopRoutines(Behaviour*);

    // Frames.
    void AddWork(Phase, std::function<void()>, int order);
    void Run(double seconds, double longestGameStep);
    enum class Notice : std::uint8_t { focusLost, focusGained, paused, resumed, quit };
    void Tell(Notice);
    void RequestScene(std::string name);
    void RemoveDestroyed();

    std::vector<Node*> roots;
    std::vector<std::vector<Behaviour*>> byKind;  // in order of creation
    struct NamedScene {
        std::string name, templateName;
        SceneMaker make;
    };
    std::vector<NamedScene> scenes;
    std::vector<std::string> layers;
    std::string sceneName;
    std::uint64_t frame = 1;
    std::uint32_t treeVersion = 0;
    double gameTime = 0, realTime = 0, fixedOwed = 0;
    float gameStep = 0, realStep = 0, speed = 1;
    bool isQuitting = false;
    std::optional<double> quitTime;  // when Quitting() was called
    std::weak_ptr<void> quitHold;

private:
    struct Work {
        std::function<void()> run;
        int order;
    };
    struct QueuedCall {
        Behaviour* behaviour;
        std::string operation;
        Cause cause;
        std::function<void()> run;  // instead of an operation
    };
    struct Delayed {
        Ref<Node> node;
        double at;
    };

    void RunPhase(Phase);
    void DeliverNotices();
    void LoadRequestedScene();
    void Enter(Behaviour*);
    void StartBehaviours();
    void StepAll();
    void FixedSteps();
    void RunQueued();
    void RemoveNode(Node*);
    void TellRemoved(Behaviour*);
    void Delete(Behaviour*);
    std::vector<Task*>& GetWaiters(Task::Waits);
    void ResumeRoutines(std::vector<Task*>&);
    void DropRoutines();
    bool IsDue(const Task&) const;
    void Resume(Task*);

    std::vector<Work> work[std::size_t(Phase::count)];
    std::vector<Behaviour*> starting, stepping, fixedStepping;
    std::vector<QueuedCall> queue;
    std::vector<Delayed> delayed;
    std::vector<Notice> notices;
    std::vector<Node*> deadNodes;
    std::vector<Behaviour*> deadBehaviours;
    std::vector<std::size_t> kindsOfDead;  // whose lists need tidying
    std::vector<Task*> waiting, waitingForFixedStep, ending;
    std::string requestedScene;
    bool isSceneRequested = false;
};

}  // namespace engine
