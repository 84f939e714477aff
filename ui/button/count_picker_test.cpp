#include "ui/button/count_picker.h"
#include "engine/frame/frame.h"
#include "engine/ui/input.h"
#include "engine/ui/test_stage.h"
#include "ui/button/parts.h"
#include "ui/button/qex_button.h"
#include "ui/button/ui_button.h"

namespace {
struct Counts : TestStage {
  void SetUp() override {
    TestStage::SetUp();
    RegisterButtonParts();
    Make<Input>("Value", -150);
    Make<QexButton>("Less", -50);
    Make<QexButton>("More", 50);
    Make<UIButton>("Most", 150);
    Picker = MakePicker();
    Picker->Highest = 9;
    Picker->OnLimit =
        Delegate<void(bool)>::Fn(this, [this](bool isHighest) { Told += isHighest ? "full " : "least "; });
    Picker->Set(1);
  }
  template <class C>
  void Make(const char* name, float x) {
    Node* node = new Node(name, Root);
    node->AddRect().Anchored = {x, 0};
    node->GetRect()->SizeDelta = {80, 80};
    node->Add<C>();
  }
  // As a layout makes it.
  Handle<CountPicker> MakePicker() {
    struct Names : NodeNames {
      Node* Find(std::string_view name) const override { return Root->Find(name); }
      Node* Root;
    } names;
    names.Root = Root;
    Root->SetActive(false);
    CountPicker& picker = Root->Add<CountPicker>();
    for (auto [field, node] :
         {std::pair{"value", "Value"}, {"less", "Less"}, {"more", "More"}, {"most", "Most"}}) {
      picker.Type().Set(picker, field, node, names);
    }
    Root->SetActive(true);
    return &picker;
  }
  static void Wait(float seconds) {
    for (; seconds > 0; seconds -= 0.05f) Frame::Run(0.05f);
  }
  void Hold(const char* name, float seconds) {
    const Vec2 at = Screen::Size() * 0.5f + Root->Find(name)->GetRect()->Anchored;
    Pointer::Take({1, Touch::Phase::Began, at});
    Wait(seconds);
    Pointer::Take({1, Touch::Phase::Ended, at});
  }
  void Type(const char* digits) {
    Input& value = *Root->Find("Value")->Get<Input>();
    value.BeginEdit();
    InputState typed;
    typed.Typed = *digits ? digits : "\b";
    Input::Read(typed);
    value.EndEdit();
  }
  Handle<CountPicker> Picker;
  std::string Told;
};

TEST_F(Counts, StayWithinTheirLimits) {
  Pointer::Tap("Less");
  EXPECT_EQ(Told, "least ");
  Pointer::Tap("More");
  EXPECT_EQ(Picker->Count(), 2);
  Pointer::Tap("Most");
  Pointer::Tap("More");
  EXPECT_EQ(Told, "least full ");
  const std::pair<const char*, int32_t> kTyped[] = {{"5", 5}, {"12", 9}, {"0", 1}, {"99999999999", 9}, {"", 9}};
  for (auto [digits, count] : kTyped) {
    Type(digits);
    EXPECT_EQ(Picker->Count(), count) << digits;
  }
  EXPECT_FALSE(Picker->IsEmpty()) << "he reads what he gets";
}

TEST_F(Counts, HeldButtonsStepUntilTheLimit) {
  Stage::Draw();
  Hold("More", 1.15f);
  EXPECT_NEAR(Picker->Count(), 4, 2);  // one in each frame after the first second
  Hold("More", 2);
  EXPECT_EQ(Picker->Count(), 9);
  EXPECT_EQ(Told, "full ");
}
}  // namespace
