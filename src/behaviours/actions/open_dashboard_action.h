#pragma once

#include "behaviours/actions/action_with_ord.h"
#include "core/record.h"

namespace sarvik {

// Opens a dashboard or a PDF file. With `self` it leads on inside the include or stage that it lies in.
class OpenDashboardAction : public ActionWithOrd {
  KV_OBJECT(OpenDashboardAction)
  KV_MEMBER(QString, ord, setOrd)
  KV_MEMBER(QString, type, setType, QStringLiteral("ord"))  // counts only with `self`
  KV_MEMBER(QString, parameters, setParameters, "")         // "a=1&b=two", for text properties of that name
  KV_MEMBER(bool, self, setSelf, false)

 public:
  static constexpr QStringView NAV_ORD = u"ord", NAV_BACK = u"back", NAV_FORWARD = u"forward";

  void execute(Event* event, bool revertable = false) override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;

 protected:
  Name ordMember() const override { return "ord"_n; }

 private:
  Ref<Record> decodedParameters() const;
  void navigateInPlace();
};

}  // namespace sarvik
