/*
 * Tests when and how SoundSettings saves: a small window holds the widget, the tests move its
 * controls and compare the saved values. The layout text in SetUp names the part "Sound", which
 * must match the name given to CreateWidget.
 */
#include "client/volume/sound_settings.h"
#include "engine/platform/platform.h"
#include "game/save/save_records.h"
#include "ui/window/test_ui.h"
#include "ui/window/ui_window.h"

namespace {
struct VolumeTestUI : UIWindow {
  void OnCreate() override { Sound = CreateWidget<SoundSettings>("Sound"); }
  Handle<SoundSettings> Sound;
};

struct VolumeTest : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("client/volume");
    Layouts::AddText("test.ui", "window VolumeTestUI\n  Sound = SoundSettings\n");
  }
};

TEST_F(VolumeTest, VolumesStayAsTheyAreUntilSomebodyMovesThem) {
  for (int32_t percent = 0; percent <= 100; ++percent) {
    // Each percent goes through the slider's float and back, so a wrong rounding of a single value
    // would show.
    ClientSaveDataHelper::SetSettingVal(Saved<SystemSaveData>(), SystemSaveData::musicVal, percent);
    Mgr().ShowWindow<VolumeTestUI>()->Close();
    Run(0.1f);
    ASSERT_EQ(SavedSetting(SystemSaveData::musicVal), percent);
  }
  auto window = Mgr().ShowWindow<VolumeTestUI>();
  window->Sound->m_sliderMusic->SetValue(0.555f);
  window->Sound->m_toggleSound->SetIsOn(false);
  EXPECT_EQ(SavedSetting(SystemSaveData::soundOn), 0) << "at once";
  // The loop above left 100 in the save.
  EXPECT_EQ(SavedSetting(SystemSaveData::musicVal), 100) << "not before it closes";
  window->Close();
  Run(0.1f);
  // 0.555 is 55.5 percent, which is rounded down.
  EXPECT_EQ(SavedSetting(SystemSaveData::musicVal), 55);
}

TEST_F(VolumeTest, VolumesAreKeptWhenThePhoneEndsTheGame) {
  auto window = Mgr().ShowWindow<VolumeTestUI>();
  window->Sound->m_sliderMusic->SetValue(0.2f);
  // The window stays open in this test, so closing it can't be what saves the values.
  Platform::OnPause(true);
  EXPECT_EQ(SavedSetting(SystemSaveData::musicVal), 20);
  window->Sound->m_sliderMusic->SetValue(0.3f);
  Platform::OnQuit();
  EXPECT_EQ(SavedSetting(SystemSaveData::musicVal), 30);
}
}  // namespace
