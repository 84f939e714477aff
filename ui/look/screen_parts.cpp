/*
 * The code behind small layout components. Two of them scale their node anew in each LateUpdate,
 * so they follow changes of the screen or the window; one runs an alpha tween while it is enabled;
 * and two do their work on awaking, filling a text or indexing pictures by name.
 * RegisterScreenParts has to run before a layout that names them is read.
 */
#include "ui/look/screen_parts.h"

#include <algorithm>

#include "base/format.h"
#include "base/text.h"
#include "core/log/vq_logger.h"
#include "engine/motion/tween.h"
#include "engine/ui/screen.h"
#include "game/text/skrip_text_config_mgr.h"

void UIBreathingLight::OnEnable() {
  Text* text = GetNode()->Get<Text>();
  if (!text) return;
  auto show = Delegate<void(float)>::Fn(text, [text](float alpha) {
    // Adding 0.5 rounds to the nearest step: alpha 0.5 gives 127.5 and is stored as 128.
    text->Tint.a = static_cast<uint8_t>(std::clamp(alpha, 0.0f, 1.0f) * 255 + 0.5f);
  });
  m_loopTweenId = Tween::Value(GetNode(), m_startAlpha, m_endAlpha, m_animTime, show).PingPong().Start();
}

void UIBreathingLight::OnDisable() { Tween::Cancel(m_loopTweenId); }

void UIBackgroundImageStretch::LateUpdate() {
  float wider = Screen::Size().x / Screen::Size().y / m_defaultAspect;
  // One of the ratio and its inverse is at least 1, so the picture never shrinks: a ratio of 0.8
  // gives a scale of 1.25.
  float scale = std::max(wider, 1 / wider);
  GetNode()->Scale = {scale, scale, 1};
}

void UIShrinkWithWindow::LateUpdate() {
  constexpr float kDesignHeight = 1334;
  // A parent 667 high gives 0.5; from 1334 on the scale stays 1.
  const float scale = std::min(GetNode()->Parent()->Size().y / kDesignHeight, 1.0f);
  GetNode()->Scale = {scale, scale, 1};
}

UITextIDBinder::Status UITextIDBinder::UpdateBindLabel() {
  Text* label = LabelBind();
  if (!label) return NoLabel;
  if (m_textID == 0) return NoId;
  // A missing row and an empty text are treated alike: both show the id and return NoSuchText.
  const std::string text = SkripTextConfigMgr::Instance().GetText(m_textID).value_or("");
  label->SetText(text.empty() ? Format("id:{0}", m_textID) : text);
  return text.empty() ? NoSuchText : Shown;
}

void ReadField(std::string_view text, const NodeNames&, PictureNames& value) {
  // Reading the field again replaces the old names.
  value.clear();
  for (std::string_view name : Split(text, ',')) value.emplace_back(name);
}

// Of several pictures with one name the first counts.
void SpriteSaveInfo::CacheSprites() {
  for (size_t i = 0; i < Sprites.size(); ++i) {
    if (const Picture* picture = Sprites[i].Get()) {
      m_spriteMap.Add(Sprites[i].Name(), picture);
    } else {
      // A name without a picture is left out of the map, so GetSprite returns null for it.
      VqLogger::EditorFatal("[{0}] cache sprite fail, miss sprite[{1}]", GetNode()->Name, i);
    }
  }
}

const Picture* SpriteSaveInfo::GetSprite(const std::string& spriteName) const {
  const Picture* const* found = m_spriteMap.Find(spriteName);
  return found ? *found : nullptr;
}

void RegisterScreenParts() {
  RegisterComponent<UIBreathingLight>();
  RegisterComponent<UIBackgroundImageStretch>();
  RegisterComponent<UIShrinkWithWindow>();
  RegisterComponent<UITextIDBinder>();
  RegisterComponent<SpriteSaveInfo>();
}
