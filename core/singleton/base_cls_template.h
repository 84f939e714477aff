// One slot for each service interface. The floor that can do the work fills it at start-up; lower floors call it
// through a facade, which answers something neutral while the slot is empty:
//
//   struct VqPlatform : BaseClsTemplate<IPlatform> {
//     static bool IsPcPlatform() { return m_imp && m_imp->IsPcPlatform(); }
//   };
#pragma once

#include "base/ref.h"

template <class I>
struct BaseClsTemplate {
  static inline Ptr<I> m_imp;
  // Replaces an earlier one. The service must live until the process ends.
  static void RegistImp(Ptr<I> imp) { m_imp = imp; }
};
