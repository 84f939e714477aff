// The parameter of an event for views: nothing, a number, an actor or a record (visual_records.h).
#pragma once

#include <concepts>

#include "base/ref.h"
#include "battle/actor/actor_ref.h"
#include "battle/num/fp.h"

namespace BattleCore {

class VisualParam {
 public:
  VisualParam() = default;
  template <std::integral N>
  VisualParam(N number) : m_kind(Kind::Number), m_number(static_cast<int64_t>(number)) {}
  VisualParam(FP number) : m_kind(Kind::Fixed), m_number(number.RawValue()) {}
  VisualParam(ActorRef actor) : m_kind(Kind::Actor), m_actor(actor) {}
  template <class T>
  VisualParam(Ref<Boxed<T>> record) : m_kind(Kind::Record), m_record(std::move(record)) {}

  bool IsNone() const { return m_kind == Kind::None; }
  // These raise a GameError when the event has a parameter of another kind.
  int64_t Number() const { return Checked(Kind::Number).m_number; }
  FP Fixed() const { return FP::FromRaw(Checked(Kind::Fixed).m_number); }
  ActorRef Actor() const { return Checked(Kind::Actor).m_actor; }
  template <class T>
  const T& Record() const {
    const auto* boxed = dynamic_cast<const Boxed<T>*>(m_record.Get());
    if (!boxed) RaiseNone(TypeName<T>());
    return boxed->Value;
  }

  const Ref<RefCounted>& AnyRecord() const { return m_record; }  // may be null

 private:
  enum class Kind { None, Number, Fixed, Actor, Record };

  const VisualParam& Checked(Kind kind) const {
    if (m_kind != kind) RaiseNone("value of a view event");
    return *this;
  }

  Kind m_kind = Kind::None;
  int64_t m_number = 0;
  ActorRef m_actor;
  Ref<RefCounted> m_record;
};

}  // namespace BattleCore
