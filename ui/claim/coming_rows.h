// The rows of a new page come in one after another; afterwards they only change, until it begins anew.
//
//   m_comeIn.Show(*m_rows, tasks, &ShowTask);
#pragma once

#include "engine/frame/clock.h"
#include "ui/claim/claim_row.h"
#include "ui/look/animation_helper.h"

class ComingRows {
 public:
  explicit ComingRows(ResDef::AnimationHelperType page) : m_page(page) {}
  template <class Row, class L, class F>
  void Show(UILoopListViewWidget<Row>& rows, L list, F fill) {
    if (m_firstFrame < 0) m_firstFrame = Clock::FrameCount();
    m_next = 0;
    rows.ShowAll(std::move(list), [this, fill](Row& row, const auto& entry) {
      if (IsNew()) m_comesIn.FadeAndScaleAnimation(m_page, row.m_go, m_next++);
      std::invoke(fill, row, entry);
    });
  }
  // The rows that are shown next come in again.
  void BeginAnew() { m_firstFrame = -1; }

 private:
  // Whether rows still come in. The page may lead at once to a row further down: those seen there come in, too.
  bool IsNew() const { return Clock::FrameCount() <= m_firstFrame + 1; }

  ResDef::AnimationHelperType m_page;
  AnimationHelper m_comesIn;
  int32_t m_next = 0;
  int32_t m_firstFrame = -1;
};
