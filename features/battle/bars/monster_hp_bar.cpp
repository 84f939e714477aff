/*
 * Drives one monster's bar from its battle data, frame by frame. InitData has to run before the
 * first Refresh: it stores the actor and sets the layer state back, so that a reused bar starts
 * again with its first colour. Refresh then moves the bar if it follows, fills hit points and
 * shield, and hands a changed HpCount to ShowLayers.
 */
#include "features/battle/bars/monster_hp_bar.h"

#include <array>

#include "base/format.h"
#include "battle/actor/actor_data.h"

void MonsterHpBarUI::InitData(GameActor& actor, bool follows) {
  m_gameActor = &actor;
  m_follows = follows;
  m_lastHpCount = 0;
  m_layer = -1;
  m_imgSlider->SetSprite("bar_red");
  m_imgSlider->Tint = {};
  const BattleCore::ActorEntity& entity = actor.Entity();
  m_imgTag->SetActive(entity.IsBoss() || entity.IsElite());
  m_imgTag->SetSprite(entity.IsBoss() ? "hp_boss" : "hp_elite");
  if (!follows) return;
  constexpr Vec2 kOfBoss{106, 20}, kOfOthers{75, 13};  // fifty of the others may come at once
  // An elite with a scale of 1.5 gets a bar of 1.5 * 0.8 = 1.2, a boss of that scale one of 1.5.
  const float size = entity.transform.Scale().x.AsFloat() * (entity.IsBoss() ? 1 : 0.8f);
  m_go->Scale = {size, size, size};
  m_go->GetRect()->SizeDelta = entity.IsBoss() ? kOfBoss : kOfOthers;
}

void MonsterHpBarUI::Refresh() {
  if (m_follows) {
    // IsDie comes first because m_gameActor may be null. The height of 0 then does no harm, as
    // Follow hides the bar of a dead actor.
    const ResDef::ModelConfig* model = IsDie() ? nullptr : m_gameActor->Model().MainModelCfg();
    Follow(model ? model->HpHeight : 0);
  }
  if (IsDie()) {
    if (!m_follows) ManuallySetHpFillAmount(0);
    return;
  }
  const BattleCore::ActorData& data = *m_gameActor->Entity().Data;
  m_imgSlider->FillAmount = PartOf(static_cast<float>(data.Hp()), static_cast<float>(data.MaxHp()));
  // Called on a change alone, since each call with two or more layers moves on to the next colour.
  if (data.HpCount() != m_lastHpCount) ShowLayers(data.HpCount());
  m_goShield->SetActive(data.Shield() > BattleCore::BigNumber());
  m_imgShield->FillAmount = PartOf(data.Shield().AsFloat(), data.MaxShield.AsFloat());
}

void MonsterHpBarUI::ManuallySetHpFillAmount(float part) { m_imgSlider->FillAmount = part; }

// Several bars lie upon each other, each with a colour of its own. The last bar keeps the colour of the one
// before.
void MonsterHpBarUI::ShowLayers(int32_t count) {
  static const std::array<Color, 4> kColors{Color::Hex(0xC76BFB), Color::Hex(0xF14D67), Color::Hex(0xFFAC52),
                                            Color::Hex(0x5561FF)};
  m_lastHpCount = count;
  m_imgNxtHpBg->SetActive(count > 1);
  m_textHpCount->SetText(count > 1 ? Format("x{0}", count) : "");
  if (count < 2) return;
  // From -1 the first call gives front 0 and background 1, the next one front 1 and background 2.
  // The front so takes the colour that lay behind it, even if the count drops by more than one.
  ++m_layer;
  m_imgSlider->SetSprite("damage_bar");
  m_imgSlider->Tint = kColors[static_cast<size_t>(m_layer) % kColors.size()];
  m_imgNxtHpBg->Tint = kColors[static_cast<size_t>(m_layer + 1) % kColors.size()];
}
