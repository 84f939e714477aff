// A title that a player wears. Taps tell how to get it.
#pragma once

#include "config/rows/title.h"
#include "ui/social/social_ui.h"
#include "ui/window/ui_event_item.h"

struct CommTitleWidget : Bound<CommTitleWidget, CommTitleWidgetView, UIEventItem<CommTitleWidget>> {
  // Hidden when there is no such title.
  void Init(uint32_t titleID, bool isShowDiKuang, bool bindClickEvent);
  void InitByActiveId(int32_t activeID, bool isShowDiKuang, bool bindClickEvent);  // the item that unlocks it
  void Init(Ptr<const ResDef::TitleConfig> titleCfg, bool isShowDiKuang, bool bindClickEvent);
  void SetScale(float scale);

  void SetLockActive(bool isActive) { m_goLock->SetActive(isActive); }
  void SetSelectActive(bool isActive) { m_goSelect->SetActive(isActive); }
  void SetUsingActive(bool isActive) { m_goUsing->SetActive(isActive); }
  void SetRedPointActive(bool isActive) { m_tfRedPoint->SetActive(isActive); }
  void SetTextChengHaoActive(bool isActive) { m_textChengHao->SetActive(isActive); }
  void SetImageDiActive(bool isActive) { m_goDi->SetActive(isActive); }

 private:
  void RefreshUI();
  void ShowEffect(Handle<UIEffectGo>& effect, Handle<Node> node, const std::string& path, int32_t order);
  void OnClickItem(Handle<CommTitleWidget>);

  Ptr<const ResDef::TitleConfig> m_titleCfg;
  Handle<UIEffectGo> m_uiEffectGo;
  Handle<UIEffectGo> m_uiEffectGo2;
};
