// The rows of a new page come in one after another; afterwards they only change.
//
//   m_comeIn.Show(*m_rows, tasks, &ShowTask);
#pragma once

#include "ui/claim/claim_row.h"
#include "ui/look/animation_helper.h"

class ComingRows {
 public:
  explicit ComingRows(ResDef::AnimationHelperType page) : m_page(page) {}
  template <class Row, class L, class F>
  void Show(UILoopListViewWidget<Row>& rows, L list, F fill) {
    rows.ShowAll(std::move(list), [this, fill](Row& row, const auto& entry) {
      if (m_isNew) m_comesIn.FadeAndScaleAnimation(m_page, row.m_go, m_next++);
      std::invoke(fill, row, entry);
    });
    m_isNew = false;
  }

 private:
  ResDef::AnimationHelperType m_page;
  AnimationHelper m_comesIn;
  int32_t m_next = 0;
  bool m_isNew = true;
};
