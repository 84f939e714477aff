#include "core/singleton/singleton.h"

#include <gtest/gtest.h>

#include "core/singleton/b_behaviour_singleton.h"
#include "core/singleton/base_cls_template.h"
#include "core/singleton/behaviour_single_system.h"
#include "engine/scene/scene.h"

namespace {
std::string heard;

// Writes down its name and the phase that runs. T makes a class of its own for each name.
template <char T, bool Late = false>
struct Speaker : BehaviourSingleton<Speaker<T, Late>> {
  void Awake() override { Say('a'); }
  void Start() override {
    Say('s');
    if (OnStart) OnStart();
  }
  bool IsHaveLateUpdate() override { return Late; }
  void Update() override { Say('u'); }
  void LateUpdate() override { Say('l'); }
  void Say(char phase) { heard += {T, phase, ' '}; }
  void (*OnStart)() = nullptr;
};

std::string Frame() {
  heard.clear();
  BehaviourSingleSystem::Instance().OnUpdate();
  BehaviourSingleSystem::Instance().OnLateUpdate();
  return heard;
}

TEST(BehaviourSingleton, StartsWithTheNextFrameAndThenUpdates) {
  Speaker<'A', true>::Instance().OnStart = [] { Speaker<'B'>::Instance(); };
  EXPECT_EQ(heard, "Aa ");
  EXPECT_EQ(Frame(), "As Ba Bs Au Bu Al ");
  EXPECT_EQ(Frame(), "Au Bu Al ");
}

TEST(BehaviourSingleton, AThrowingStartDoesNotStartTheOthersTwice) {
  Speaker<'C'>::Instance();
  Speaker<'D'>::Instance().OnStart = [] { throw GameError("no"); };
  Speaker<'E'>::Instance();
  EXPECT_THROW(Frame(), GameError);
  std::string next = Frame();
  EXPECT_EQ(next.find("Cs"), std::string::npos);
  EXPECT_NE(next.find("Es"), std::string::npos);
}

struct Second;
struct First : Singleton<First> {
  First();
};
struct Second : Singleton<Second> {
  Second() { First::Instance(); }
};
First::First() { Second::Instance(); }

TEST(Singleton, ACircleOfFirstUsesIsAnErrorAndNoEndlessLoop) { EXPECT_THROW(First::Instance(), GameError); }

struct IGreeting {
  virtual ~IGreeting() = default;
  virtual int Greet() = 0;
};
struct Greeting : IGreeting {
  int Greet() override { return 3; }
};

TEST(BaseClsTemplate, HoldsTheServiceOnceItIsThere) {
  EXPECT_THROW(BaseClsTemplate<IGreeting>::m_imp->Greet(), GameError);
  static Greeting greeting;
  BaseClsTemplate<IGreeting>::RegistImp(&greeting);
  EXPECT_EQ(BaseClsTemplate<IGreeting>::m_imp->Greet(), 3);
}

struct Service : BBehaviourSingleton<Service> {};
struct OtherService : BBehaviourSingleton<OtherService> {};

TEST(BBehaviourSingleton, LivesBelowTheRootThatSurvivesScenes) {
  Service::Instance();
  OtherService::Instance();
  Scene::Clear();
  Node& root = UBehhaviourRoot::GetRootGo();
  EXPECT_EQ(root.Name, "__instset_root");
  EXPECT_EQ(root.Children().size(), 2u);
  EXPECT_EQ(Service::Instance()->GetNode()->Parent(), &root);
  EXPECT_TRUE(Service::HasInstance());

  Destroy(&root);
  EXPECT_FALSE(Service::HasInstance());
  EXPECT_FALSE(Service::Instance());
  EXPECT_TRUE(UBehhaviourRoot::GetRootGo().Children().empty());
}
}  // namespace
