/*
 * Keeps the server ord that a container stands for, as given and in absolute form, and turns the
 * references inside when it changes. setComponentOrd stores the new ord at once but only notes the
 * turn as pending; commitComponentOrd carries it out. relativize and unrelativize switch the
 * stored ord between its two forms, with the absolute one as the source of the way back.
 */
#include "canvas/machinery/component_ord.h"

#include <QScopedValueRollback>

#include "dashboard/relativization/display_names.h"
#include "dashboard/relativization/relativization_helper.h"
#include "live/ords/ord_utils.h"
#include "live/ords/runtime_context_manager.h"

namespace sarvik {

// Null for what is no slot ord.
static QString plainSlotOrd(const QString& given) {
  QString ord = withoutStation(given);
  if (!ord.startsWith(u"slot:")) return {};
  while (ord.endsWith(u'/')) ord.chop(1);
  return ord;
}

// What is found off the display may be the context of the stage that built a copy, and is not kept.
SarvikRuntimeContext* ComponentOrd::ctx() {
  if (context_) return context_;
  SarvikRuntimeContext* context = SarvikRuntimeContextManager::getContextForObject(&ordHolder());
  if (ordHolder().stage()) context_ = context;
  return context;
}

QString ComponentOrd::baseOrd() {
  const SarvikRuntimeContext* context = ctx();
  return context ? context->currentFullNavOrd() : QString();
}

void ComponentOrd::setComponentOrd(const QString& given) {
  const QString ord = plainSlotOrd(given);
  if (isRetargeting_ || ord.isEmpty() || ord == ord_) return;
  const QString absolute = OrdUtils::getAbsoluteOrdFor(ord, baseOrd());
  if (!absolute_.isEmpty()) {
    // Keeps the first old ord, under which the references inside still stand: A to B to C before a
    // commit turns A to C.
    if (pendingOld_.isEmpty()) pendingOld_ = absolute_;
    pendingNew_ = absolute;
    ordHolder().invalidateProperties();
  }
  absolute_ = absolute;
  announceOrd(std::exchange(ord_, ord));
}

void ComponentOrd::announceOrd(const QString& old) {
  Container& holder = ordHolder();
  if (old != ord_ && holder.hasEventListener("propertyChange"_n))
    holder.dispatchEvent(*make<PropertyChangeEvent>(&holder, "componentOrd"_n, old, ord_));
}

// An ord already set is given again, so that the references are turned to it. With slot:/B set and
// slot:/A named here, slot:/A to slot:/B becomes pending. The stored ord is emptied first, or
// setComponentOrd would see no change.
void ComponentOrd::setAbsoluteComponentOrd(const QString& ord) {
  const QString known = std::exchange(absolute_, ord);
  if (known.isEmpty() || known == ord) return;
  isRetargeting_ = false;
  setComponentOrd(std::exchange(ord_, QString()));
}

void ComponentOrd::clearComponentOrd() {
  absolute_ = QString();
  isRetargeting_ = false;
  announceOrd(std::exchange(ord_, QString()));
}

void ComponentOrd::commitComponentOrd() {
  if (pendingOld_.isEmpty() || pendingNew_.isEmpty()) return;
  Container& holder = ordHolder();
  // The first turn is put off once; the ords stay pending, so a change meanwhile joins in.
  if (std::exchange(isFirstRetarget_, false)) return holder.callLater([this] { commitComponentOrd(); });

  const QString from = std::exchange(pendingOld_, QString()), to = std::exchange(pendingNew_, QString());
  // The container's own ord is new already. Turning slot:/A to slot:/A/B could otherwise reach it
  // and give slot:/A/B/B.
  const QScopedValueRollback retargeting(isRetargeting_, true);
  // The pending ords are absolute, so the references inside must be absolute too before the
  // search.
  RelativizationHelper::unrelativize(&holder);
  if (from == to) return;
  RelativizationHelper::findAndReplace(
      &holder, from, to,
      FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH | FIND_REPLACE_OPERATION_DATA_STRINCT_PATH);
  RelativizationHelper::resetDisplayNames(&holder, to);
}

void ComponentOrd::relativize(bool hostItemsOnly) {
  // The absolute form stays as it was, for unrelativize.
  if (!ord_.isEmpty() && !hostItemsOnly) ord_ = OrdUtils::getRelativeOrdFor(ord_, baseOrd());
}

void ComponentOrd::unrelativize() {
  if (!ord_.isEmpty()) ord_ = absolute_;
}

bool ComponentOrd::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const QString replaced = OrdUtils::replaceNodeOrd(ord_, find, replacement, operations);
  if (replaced == ord_) return false;
  setComponentOrd(replaced);
  return true;
}

std::vector<Ref<RelativizableDataItem>> ComponentOrd::getRelativizableDataItems() {
  if (ord_.isEmpty()) return {};
  auto item = make<RelativizableDataItem>();
  item->setNavOrd(ord_);
  item->setInstance(&ordHolder());
  item->setNavOrdField("componentOrd"_n);
  return {item};
}

}  // namespace sarvik
