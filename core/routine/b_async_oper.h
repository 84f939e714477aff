// Lets the owner of loads tell the newest one from older ones, for which it doesn't wait any more:
//
//   m_oper->Begin();
//   Load(path, m_oper, m_oper->CurrOperId());   // the loader delivers only while IsCurrOperValid(id)
//
// The owner cancels when it is destroyed. Loads keep a reference, so they may ask for as long as they run.
#pragma once

#include "base/ref.h"

class BAsyncOper : public RefCounted {
 public:
  void Begin() { ++m_sessId; }
  void Cancel() { ++m_sessId; }
  uint32_t CurrOperId() const { return m_sessId; }
  bool IsCurrOperValid(uint32_t operId) const { return operId == m_sessId; }

 private:
  uint32_t m_sessId = 0;
};
