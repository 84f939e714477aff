// What one role buys in a battle. When the answer is late or lost with the line, the player may have paid all the
// same: then it shows by what he has spent. If it doesn't, he may pay anew, but a late yes still counts. What he
// has paid for is due until the battle has counted it.
#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <vector>

#include "base/delegate.h"
#include "base/ref.h"

class BattlePayments {
 public:
  enum class Paid { Revival, Skills };
  struct Purchase {
    Paid What{};
    int32_t Chapter = 0;
    int32_t Count = 0;    // how many the player has in this chapter with this one
    bool IsAway = false;  // he has logged out since; counts again when he goes on with the battle
  };
  // With what the player pays.
  struct Purse {
    std::function<uint32_t()> Owned;
    uint32_t Price = 0;
  };
  struct Payment : RefCounted {
    bool HasSpent() const { return IsSeen || From.Owned() < Before; }

    Purchase Bought;
    Purse From;
    uint32_t Before = 0, Last = 0;  // what he owned then, and when that was last looked at
    bool IsSeen = false;            // the price has left his purse
    uint32_t Request = 0;           // the number that the answer will have
    double AskAt = kNever;          // when to ask what has become of it
    Delegate<void(bool)> OnAnswer;
  };

  // Null while another payment runs, and when `wanted` is due already.
  Ref<Payment> Begin(const Purchase& wanted, const Purse& purse, Delegate<void(bool)> onAnswer);
  // Once for each request: null when it is known already that he has paid, or when it wasn't about a payment.
  Ref<Payment> TakeAnswered(uint32_t request);
  // An answer may come so late that the next payment runs already: it doesn't end that one.
  void End(const Ref<Payment>& payment, bool isPaid);
  bool IsOpen(const Ref<Payment>& payment) const { return payment == m_open; }
  // Told after each change of what the player owns: what he is given later mustn't hide what he has spent.
  void LookIntoPurse();

  void Doubt();                         // no answer will come
  Ref<Payment> TakeUnsure(double now);  // the payment to ask about, for the answer tells what he owns

  void OnPaid(Purchase bought);
  bool IsDue(const Purchase& wanted) const;
  void Forget();
  void OnLogout() { SetAway(true); }
  void OnGoesOn() { SetAway(false); }

 private:
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  void SetAway(bool isAway);

  Ref<Payment> m_open;
  std::vector<Ref<Payment>> m_unanswered;
  std::vector<Purchase> m_paid;
};
