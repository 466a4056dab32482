/*
 * Exports the dashboard around the action, or a part of it, as a picture, a PDF or a workbook.
 * What is exported is mostly found by walking up from the action through its parents, with the
 * stage container as the last resort. The picture is made and offered within execute(), while the
 * other two only open a dialog or start a generator that carries on by itself. Each clone() sends
 * its target through targetInCopy(), so that the action of a copied container can point into the
 * copy.
 */
#include "dialogs/exports/actions/export_actions.h"

#include "connectors/notices.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/walks/parent_search.h"
#include "dashboard/walks/target_labels.h"
#include "dialogs/exports/base/pdf_save_dialog.h"
#include "dialogs/exports/base/scrolled_to_start.h"
#include "dialogs/exports/excel/excel_generator.h"
#include "dialogs/exports/pdf/pdf_generator.h"
#include "dialogs/exports/pdf/pdf_property_dialog.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "platform/files.h"
#include "stage/includes/kvml_include.h"
#include "stage/stage_container.h"
#include "toolkit/input/input_events.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/painting/pixels.h"

namespace sarvik {

KV_REGISTER(ExportAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .property("target", &ExportAction::target,
              [](ExportAction& self, const Value& target) {
                if (!target.isSimple()) self.setTarget(target.as<Node>());
              })
    .bindingOnly();

KV_REGISTER(ExportImageAction, ExportAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "ExportImageAction")
    .feature(ActionName{"Export Image"});

KV_REGISTER(ExportPdfAction, ExportAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "ExportPdfAction")
    .feature(ActionName{"Export PDF"});

KV_REGISTER(ExportExcelAction, ExportAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "ExportExcelAction")
    .feature(ActionName{"Export Excel"});

void ExportAction::setTarget(Node* target) {
  assign(target_, target, "target"_n, [&] { SarvikBindingUtils::checkSetBinding(this, "target"_n, target); });
}

Node* ExportAction::targetInCopy(Object* oldTarget, Object* newTarget) const {
  const auto& inspector = PropertyInspectorAdapter::instance();
  ISarvikContainer* own = inspector.getISarvikContainer(target());
  ISarvikContainer* copy = inspector.getISarvikContainer(newTarget);
  // A target outside the copied container is kept, so the copy of the action points at the same
  // node as before.
  if (!own || !copy || own != inspector.getISarvikContainer(oldTarget)) return target();
  // Two targets move over to the copy: the container itself and its chart. Another node inside the
  // container stays the old one.
  if (target() == dynamic_cast<Node*>(own)) return dynamic_cast<Node*>(copy);
  return target() == own->chart() ? copy->chart() : target();
}

// --- image ---

void ExportImageAction::execute(Event* event, bool) {
  if (!dynamic_cast<PointerEvent*>(event)) return;
  const Ref<Node> object = target() ? target() : findParentOfType<SarvikStageContainer>(this);
  if (!object) return;
  // Its destructor scrolls the legends back on each way out of this method, so it has to live
  // until the picture is drawn.
  ScrolledToStart scrolled;
  scrolled.addLegends(*object);
  // Has to come before the drawing, or a chart that is still being filled would be pictured half
  // done.
  completeCharts();
  // Floored before the conversion, so a width of 200.7 is converted as 200.
  const QSize size(toPixel(std::floor(object->ownSize().width())),
                   toPixel(std::floor(object->ownSize().height())));
  if (size.isEmpty()) return;
  const QImage picture = renderToImage(*object, size);
  if (picture.isNull()) return Notices::instance().alert("The picture is too large.", "Nothing was exported");
  QString name = getTargetName(object);
  // Only a container has a report title to fall back on. Another node without a name leaves just
  // ".png", which offerFile() completes.
  if (auto* container = dynamic_cast<Container*>(object.get()); container && name.isEmpty())
    name = reportTitle(*container);
  offerFile(name + ".png", encodePng(picture));
}

Ref<BaseBehaviorAction> ExportImageAction::clone(Object* oldTarget, Object* newTarget) const {
  auto copy = make<ExportImageAction>();
  copy->setTarget(targetInCopy(oldTarget, newTarget));
  return copy;
}

// --- report ---

void ExportPdfAction::execute(Event*, bool) {
  // An action that lies in no included dashboard finds none here and falls back to the whole
  // stage.
  Container* canvas = selfOnly_ ? findParentOfType<KVMLInclude>(this) : nullptr;
  if (!canvas) canvas = findParentOfType<SarvikStageContainer>(this);
  if (canvas) make<PdfPropertyDialog>(*canvas)->show();
}

Ref<BaseBehaviorAction> ExportPdfAction::clone(Object* oldTarget, Object* newTarget) const {
  auto copy = make<ExportPdfAction>();
  copy->setTarget(targetInCopy(oldTarget, newTarget));
  copy->setSelfOnly(selfOnly_);
  return copy;
}

// --- workbook ---

void ExportExcelAction::execute(Event*, bool) {
  // Any value but "thisDashboard" means the whole stage, which is also taken where no
  // KVMLIncludeStage is found.
  Container* canvas = exportTarget_ == u"thisDashboard" ? findParentOfType<KVMLIncludeStage>(this) : nullptr;
  if (!canvas) canvas = findParentOfType<SarvikStageContainer>(this);
  if (canvas && canvas->width() > 0 && canvas->height() > 0)
    make<SarvikExcelGenerator>(*canvas, kvmlInclude_)->start();
}

Ref<BaseBehaviorAction> ExportExcelAction::clone(Object* oldTarget, Object* newTarget) const {
  auto copy = make<ExportExcelAction>();
  copy->setTarget(targetInCopy(oldTarget, newTarget));
  copy->setExportTarget(exportTarget_);
  copy->setKvmlInclude(kvmlInclude_);
  return copy;
}

}  // namespace sarvik
