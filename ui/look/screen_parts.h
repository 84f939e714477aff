// Small components for layouts: a text that breathes, a background that covers screens of every shape, a case
// that gives way to a notch, a text of the framework's table, pictures that are found by name.
#pragma once

#include "base/dict.h"
#include "engine/ui/picture_name.h"
#include "engine/ui/text.h"

// Its text grows paler and clearer for ever.
class UIBreathingLight : public UiPart {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"from", &UIBreathingLight::m_startAlpha}, Field{"to", &UIBreathingLight::m_endAlpha},
          Field{"seconds", &UIBreathingLight::m_animTime});
  }
  float m_startAlpha = 0.5f;
  float m_endAlpha = 1;
  float m_animTime = 1.5f;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  int32_t m_loopTweenId = 0;
};

// Grows with the screen, so that a picture of the given shape (width by height) always covers it.
class UIBackgroundImageStretch : public UiPart {
 public:
  static void Fields(auto&& visit) { visit(Field{"shape", &UIBackgroundImageStretch::m_defaultAspect}); }
  float m_defaultAspect = 0.5625f;

  void LateUpdate() override;
};

// Made for the height of the design: where a notch leaves the window less than that, it gets smaller.
class UIShrinkWithWindow : public UiPart {
 public:
  void LateUpdate() override;
};

// Fills the text beside it from the framework's text table.
class UITextIDBinder : public Component {
 public:
  static void Fields(auto&& visit) { visit(Field{"textId", &UITextIDBinder::m_textID}); }
  int32_t m_textID = 0;

  Text* LabelBind() const { return GetNode()->Get<Text>(); }
  enum Status { Shown, NoLabel, NoSuchText, NoId };
  // A text that is missing shows its number.
  Status UpdateBindLabel();

 protected:
  void Awake() override { UpdateBindLabel(); }
};

struct PictureNames : std::vector<PictureName> {};
void ReadField(std::string_view text, const NodeNames&, PictureNames& value);  // gold,diamond

// What a layout has ready for whoever asks by name.
class SpriteSaveInfo : public Component {
 public:
  static void Fields(auto&& visit) { visit(Field{"sprites", &SpriteSaveInfo::Sprites}); }
  PictureNames Sprites;

  void CacheSprites();
  const Picture* GetSprite(const std::string& spriteName) const;  // null: none of that name

 protected:
  void Awake() override { CacheSprites(); }

 private:
  Dict<std::string, const Picture*> m_spriteMap;
};

// Registers these components, so that layouts can name them.
void RegisterScreenParts();
