/*
 * Checks by clip names what reaches the mixer. Of three tips only the one right after the tap is
 * heard. With the sounds switched off the window's sound is silent, while the music starts, and
 * only once for two requests.
 */
#include "client/main/game_sounds.h"

#include "base/number.h"
#include "client/save/client_save_data.h"
#include "client/save/save_records.h"
#include "engine/sound/mixer.h"
#include "ui/button/ui_button.h"

#include <gtest/gtest.h>

TEST(GameSounds, ATipTakesThePlaceOfTheTapThatCausedIt) {
  OpenGameSounds();
  constexpr int32_t kTip = 205;
  UIButton::PlaySound(kTip);  // comes by itself
  UIButton::PlaySound(UIButton().clickSoundName);
  UIButton::PlaySound(kTip);
  UIButton::PlaySound(kTip);
  EXPECT_EQ(Mixer::Get().TakePlayed(), (std::vector<std::string>{"tap", "error"}));
  ClientSaveData::Instance().GetSaveData<SystemSaveData>().settingParams[SystemSaveData::soundOn] = 0;
  UIButton::PlaySound(1000);
  UIButton::PlaySound(1);
  UIButton::PlaySound(1);
  EXPECT_EQ(Mixer::Get().TakePlayed(), std::vector<std::string>{"music"});
}
