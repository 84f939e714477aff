/*
 * Plays clips on a node in a scene and checks what is told and what is seen. The clips are read
 * from short texts and moved on by hand with Step, so the times are exact; only the last test
 * leaves the stepping to a whole frame. Two listeners from the fixture write events and ends into
 * one string, in which order and count show together. Other tests read the node's place, scale,
 * rotation or picture after a step.
 */
#include "engine/effects/clips.h"

#include <gtest/gtest.h>

#include "engine/content/content.h"
#include "engine/frame/frame.h"
#include "engine/layout/layout_builder.h"
#include "engine/ui/image.h"

namespace {
struct ClipsTest : testing::Test {
  Handle<Node> m_node = new Node("Chest");
  Clips& m_clips = m_node->Add<Clips>();
  // The listeners belong to an object of their own and not to the node, since one test destroys
  // the node while an event is told.
  Object* m_owner = new Object;
  std::string m_heard;

  void SetUp() override {
    m_node->EnterScene();
    using Hear = Delegate<void(const std::string&)>;
    m_clips.OnEvent.Add(Hear::Fn(m_owner, [this](const std::string& event) { m_heard += event + " "; }));
    // Ends get a prefix and events none: "hit end:c " is the event hit, followed by the end of
    // clip c.
    m_clips.OnEnd.Add(Hear::Fn(m_owner, [this](const std::string& clip) { m_heard += "end:" + clip + " "; }));
  }
  void TearDown() override {
    Destroy(m_node.Get());
    Destroy(m_owner);
    FreeDestroyed();
  }
};

TEST_F(ClipsTest, TellsItsEventsAtTheirTimes) {
  struct Case {
    const char* Text;
    std::vector<float> Steps;
    const char* Heard;
  };
  // Case one reaches 0.6 and then 0.8: past the event at 0.5, short of the end at 1. In case two
  // the first step lands exactly on 0.5, which counts as reached. Case three tells events by time,
  // not in the order of the text, and one long step tells them all before the end. In case four
  // 0.25, 0.75, 1.25 and 1.75 give a, b, a, b. In the last, 2.1 seconds pass the marks at 0.25,
  // 0.75, 1.25 and 1.75, but not 2.25.
  const Case cases[] = {
      {"1,0.5:hit", {0.4f, 0.2f, 0.2f}, "hit "},
      {"1,0.5:hit", {0.5f, 0.5f, 0.5f}, "hit end:c "},
      {"1,1:last,0:first,0.5:b", {5}, "first b last end:c "},
      {"1,loop,0:a,0.5:b", {0.25f, 0.5f, 0.5f, 0.5f}, "a b a b "},
      {"0.5,loop,0.25:x", {2.1f}, "x x x x "},
  };
  for (const Case& c : cases) {
    m_heard.clear();
    // The cases share one component. Add replaces the last "c" and Play begins anew, so a case
    // that stopped halfway leaves nothing to the next.
    m_clips.Add(ReadClip("c", c.Text));
    m_clips.Play("c");
    for (float step : c.Steps) m_clips.Step(step);
    EXPECT_EQ(m_heard, c.Heard) << c.Text;
  }
}

TEST_F(ClipsTest, RefusesClipsThatMakeNoSense) {
  // In turn: no text, a length of zero, one below zero, no length, an unknown word, an event after
  // the end, an event without a name, a motion that is no number, and pictures without a count.
  for (const char* text : {"", "0", "-1", "loop", "1,lop", "1,2:late", "1,0.5:", "1,bob:x", "1,frames:run_"}) {
    EXPECT_THROW(ReadClip("c", text), GameError) << text;
  }
  // Only the digits at the very end are the count, here 8; the 2 in "m2" stays in the name.
  EXPECT_EQ(ReadClip("c", "1,frames:m2_run_8").PictureName, "m2_run_");
}

TEST_F(ClipsTest, ComesFromALayoutTextAndIsCloned) {
  RegisterComponent<Clips>();
  // The builder wants a way to find other views. These lines use none, so a request for one
  // throws.
  auto noViews = [](const std::string&) -> const Node& { throw GameError("no views"); };
  auto build = [&](const char* line) {
    std::vector<LayoutView> views = ParseLayouts("a.ui", std::string("asset Model/Chest\n  body ") + line + "\n");
    return LayoutBuilder("a.ui", noViews).Build(views[0]);
  };
  Node* chest = build("+Clips speed=2 rest=1,loop open=0.6,0.4:1");
  Node* copy = chest->Clone(nullptr);
  // The copy is examined, not the original, so the values must survive both reading and cloning.
  // The clips aren't among the Fields and get there through CopyOther.
  Clips& clips = *copy->Find("body")->Get<Clips>();
  EXPECT_EQ(clips.Speed, 2);
  EXPECT_EQ(clips.Length("open"), 0.6f);
  // The order of the text must be kept, because the first clip is the one that plays by itself.
  EXPECT_EQ(clips.All()[0].Name, "rest");
  Destroy(chest);
  Destroy(copy);
  EXPECT_THROW(build("+Clips open=soon"), LayoutError);
  EXPECT_THROW(build("open=1 +Clips"), LayoutError) << "a clip is named behind its component only";
}

TEST_F(ClipsTest, PlaysOnTracksAndInTurn) {
  for (const char* name : {"a", "b", "idle"}) m_clips.Add(ReadClip(name, "1"));
  // With nothing playing, Queue begins at once: the first step of 1 already ends "a" and brings
  // "b".
  EXPECT_TRUE(m_clips.Queue("a"));
  m_clips.Queue("b");
  m_clips.Play("idle", true, 1);
  m_clips.Step(1);
  EXPECT_EQ(m_clips.Playing(), "b");
  m_clips.Step(1);
  m_clips.Step(1);
  EXPECT_EQ(m_clips.Playing(), "");
  EXPECT_EQ(m_clips.Playing(1), "idle");
  // The loop on track 1 has gone round as well, but loops tell no end.
  EXPECT_EQ(m_heard, "end:a end:b ");
  EXPECT_FALSE(m_clips.Play("unknown"));
  // Asked for twice, the clip must still be listed only once as missing.
  EXPECT_FALSE(m_clips.Play("unknown"));
  EXPECT_EQ(Content::Missing(), (List<std::string>{"clip Chest unknown"}));
}

TEST_F(ClipsTest, FollowsParameters) {
  for (const char* name : {"idle", "Moving", "SkillIndex1", "SkillIndex2", "Death"}) {
    m_clips.Add(ReadClip(name, "1,loop"));
  }
  // The node entered the scene before it had clips. Switching it off and on lets OnEnable find
  // them.
  m_node->SetActive(false);
  m_node->SetActive(true);
  EXPECT_EQ(m_clips.Playing(), "idle") << "the first one plays by itself";
  m_clips.SetBool("Moving", true);
  EXPECT_EQ(m_clips.Playing(), "Moving");
  m_clips.SetInt("SkillIndex", 2);
  EXPECT_EQ(m_clips.Playing(), "SkillIndex2");
  // "Moving" was replaced by "SkillIndex2", so taking the flag back must not touch the track.
  m_clips.SetBool("Moving", false);
  EXPECT_EQ(m_clips.Playing(), "SkillIndex2") << "no longer its clip";
  // Here the parameter's own clip is still playing, so 0 ends it and returns to the first clip,
  // not to "Moving".
  m_clips.SetInt("SkillIndex", 0);
  EXPECT_EQ(m_clips.Playing(), "idle");
  // A parameter made from a bare id has to find the same clip as one made from the name. The
  // unknown trigger after it leaves "Death" playing.
  m_clips.SetTrigger(ClipParameter(ClipParameter("Death").Id));
  m_clips.SetTrigger("Unknown");
  EXPECT_EQ(m_clips.Playing(), "Death");
}

TEST_F(ClipsTest, MovesItsNodeAndPutsItBack) {
  m_node->SetPosition({1, 2, 3});
  m_clips.Add(ReadClip("hop", "1,bob:4"));
  m_clips.Add(ReadClip("grow", "1,pulse:0.5"));
  m_clips.Play("hop");
  m_clips.Play("grow", {}, 1);
  // A quarter through, bob:4 is at its highest: 2 + 4 = 6. Halfway, pulse:0.5 is at its largest: 1
  // + 0.5.
  m_clips.Step(0.25f);
  EXPECT_NEAR(m_node->Position().y, 6, 1e-4);
  m_clips.Step(0.25f);
  EXPECT_NEAR(m_node->Scale.x, 1.5f, 1e-4);
  // The node is moved while clips act on it. At their end only their own share is taken away, so x
  // stays 11 and y is 2 again.
  m_node->SetPosition(m_node->Position() + Vec3(10, 0));
  m_clips.Step(1);
  EXPECT_NEAR((m_node->Position() - Vec3(11, 2, 3)).Length(), 0, 1e-4);
  EXPECT_NEAR(m_node->Scale.x, 1, 1e-4);
}

TEST_F(ClipsTest, WhoHopsIsTallInTheAirAndLowOnTheGround) {
  m_clips.Add(ReadClip("jump", "1,loop,hop:4,squash:0.1"));
  m_clips.Play("jump");
  // Two hops fit into one round: the top comes at 0.25 and 0.75, the ground at 0.5 and 1. Squash
  // adds its 0.1 to the height in the air and takes it off on the ground.
  for (const auto& [height, size] : {std::pair{4, 1.1f}, {0, 0.9f}, {4, 1.1f}, {0, 0.9f}}) {
    m_clips.Step(0.25f);
    EXPECT_NEAR(m_node->Position().y, height, 1e-4);
    EXPECT_NEAR(m_node->Scale.y, size, 1e-4);
  }
}

TEST_F(ClipsTest, MayStayAsItEndsUntilSomethingElsePlays) {
  m_clips.Add(ReadClip("stand", "1,loop"));
  m_clips.Add(ReadClip("fall", "1,stay,turn:90,flat:0.5,shrink:0.2,rise:0.1"));
  m_clips.Unit = 20;
  m_clips.Play("fall");
  m_clips.Step(5);
  // No clip plays any more, yet the last pose is still seen.
  EXPECT_EQ(m_clips.Playing(), "");
  // A turn of 90 goes clockwise, which reads as 270. Shrink leaves 0.8 of both sides, and flat
  // halves the height to 0.4. Rise is 0.1 times the Unit of 20, thus 2.
  EXPECT_NEAR(m_node->Rotation.ToEuler().z, 270, 1e-3);
  EXPECT_NEAR(m_node->Scale.x, 0.8f, 1e-4);
  EXPECT_NEAR(m_node->Scale.y, 0.4f, 1e-4);
  EXPECT_NEAR(m_node->Position().y, 2, 1e-4);
  m_clips.Play("stand");
  m_clips.Step(0.1f);
  EXPECT_NEAR(m_node->Rotation.ToEuler().z, 0, 1e-3);
  EXPECT_NEAR(m_node->Scale.y, 1, 1e-4);
  EXPECT_NEAR(m_node->Position().y, 0, 1e-4);
}

TEST_F(ClipsTest, ShowsPicturesOneAfterAnother) {
  Image& image = m_node->Add<Image>();
  m_clips.Add(ReadClip("run", "1,loop,frames:run_4"));
  m_clips.Play("run");
  std::string seen;
  // Each of the four pictures lasts 0.25, and every step lands on a change. So run_2 is seen
  // first, and the fourth step comes round to run_1.
  for (int i = 0; i < 5; ++i) {
    m_clips.Step(0.25f);
    seen += image.Shows.Name() + " ";
  }
  EXPECT_EQ(seen, "run_2 run_3 run_4 run_1 run_2 ");
}

TEST_F(ClipsTest, ShowsItsOwnPictureAgainAfterThoseThatAreNamedAfterIt) {
  Image& image = m_node->Add<Image>();
  image.SetSprite("hero");
  m_clips.Add(ReadClip("rest", "1,loop"));
  // A picture name that begins with "_" is put behind the node's own: "hero" and "_run_2" give
  // hero_run_1 and hero_run_2, half a second each.
  m_clips.Add(ReadClip("run", "1,loop,frames:_run_2"));
  m_clips.Play("run");
  m_clips.Step(0.1f);
  EXPECT_EQ(image.Shows.Name(), "hero_run_1");
  m_clips.Step(0.5f);
  EXPECT_EQ(image.Shows.Name(), "hero_run_2");
  m_clips.Play("rest");
  m_clips.Step(0.1f);
  EXPECT_EQ(image.Shows.Name(), "hero");
}

// A listener may stop, change or destroy everything while its event is told.
TEST_F(ClipsTest, SurvivesWhatItsListenersDo) {
  std::function<void()> deed;
  // The listener calls whatever `deed` holds at that moment, so each part below only swaps the
  // deed.
  m_clips.OnEvent.Add(Delegate<void(const std::string&)>::Fn(m_owner, [&](const std::string&) { deed(); }));
  m_clips.Add(ReadClip("c", "1,0.2:a,0.4:b"));
  m_clips.Add(ReadClip("d", "1"));
  // Event a, at 0.2, starts another clip in the middle of a step of 5. The rest of that step must
  // neither tell b nor run "d" to its end.
  deed = [&] { m_clips.Play("d"); };
  m_clips.Play("c");
  m_clips.Step(5);
  EXPECT_EQ(m_heard, "a ");
  EXPECT_EQ(m_clips.Playing(), "d");
  deed = [&] { m_clips.StopAll(); };
  m_clips.Play("c");
  m_clips.Step(5);
  EXPECT_EQ(m_heard, "a a ");
  // This destroys the component while it is still telling its event; it must not go on to b.
  deed = [&] { Destroy(m_node.Get()); };
  m_clips.Play("c");
  Frame::Run(5);
  EXPECT_EQ(m_heard, "a a a ");
}
}  // namespace
