/*
 * Copies containers by way of markup: write() turns one into text, read() builds a stage from
 * text, and build() takes the root out of that stage and wraps the rest in a PastedTree. paste()
 * and the duplicateContainer() overloads end in build() and differ in where their markup comes
 * from. A root built without a target settles later, when it is first shown, so its PastedTree is
 * kept in pasted_ under that root.
 */
#include "dashboard/clipboard/clipboard.h"

#include "core/error.h"
#include "dashboard/clipboard/markup_template.h"
#include "dashboard/clipboard/pasted_tree.h"
#include "dashboard/relativization/relativization_helper.h"
#include "kvml/creation_policy.h"
#include "kvml/kvml_runtime_manager.h"
#include "kvml/markup/kvml_deserializer.h"

namespace sarvik {

SarvikClipboard& SarvikClipboard::instance() {
  // Never destroyed, so it can still be used while other statics are torn down at exit.
  static auto& clipboard = *new SarvikClipboard;
  return clipboard;
}

// --- copying ---

// A copy is made absolute in place of the container, which must not notice.
QString SarvikClipboard::write(Container& container, bool makeAbsolute) {
  // This also happens for getContainerXML() and for duplicating a container, not just for copy().
  lastCopied_ = &container;
  const Ref<IKVMLRuntime> runtime = KVMLRuntimeManager::instance().getRuntimeForObject(&container);
  if (!runtime) return {};
  const QString markup = clipboardDocuments()->writeContainer(*runtime, container);
  if (!makeAbsolute) return markup;
  return rewrite(markup, *runtime, [](Container& stage) { RelativizationHelper::unrelativize(&stage); });
}

QString SarvikClipboard::rewrite(const QString& markup, IKVMLRuntime& other,
                                 const std::function<void(Container& stage)>& change) {
  const Ref<StageContainer> stage = read(markup, &other);
  change(*stage);
  // If the stage's first child is no container, the markup is returned as it came in.
  auto* root = dynamic_cast<Container*>(stage->getChildAt(0));
  const QString changed = root ? clipboardDocuments()->writeContainer(*stage->runtime(), *root) : markup;
  // Clearing has to wait until the text is written, as it is written from the stage's own objects.
  stage->clearStage();
  stage->stageClearAll();
  return changed;
}

void SarvikClipboard::copy(Container& container, bool makeAbsolute) {
  // Emptied first, so that an Error while writing does not leave the previous copy to be pasted.
  kvml_ = QString();
  kvml_ = write(container, makeAbsolute);
}

QString SarvikClipboard::getContainerXML(Container& container) {
  return write(container, false);
}

// --- building ---

namespace {

// Has a stage's own reader read a tree in place of the text.
class ParsedMarkupReader : public IKVMLDeserializer {
 public:
  ParsedMarkupReader(KVMLDeserializer& reader, Xml& tree) : reader_(&reader), tree_(&tree) {}
  Ref<KVMLDeserializerResult> deserialize(const QString&) override {
    return reader_->deserializeTree(*tree_);
  }

 private:
  Ref<KVMLDeserializer> reader_;
  Ref<Xml> tree_;
};

}  // namespace

Ref<StageContainer> SarvikClipboard::read(const QString& markup, IKVMLRuntime* other, Xml* parsed) {
  const CreateAtOnce everything;
  Ref<StageContainer> stage = clipboardDocuments()->createStage(other);
  // The reader must be replaced before setMxml(), which makes the stage read. The markup given
  // there then no longer decides what is built.
  if (parsed)
    stage->setDeserializer(
        make<ParsedMarkupReader>(dynamic_cast<KVMLDeserializer&>(*stage->deserializer()), *parsed));
  stage->setMxml(markup);
  if (!stage->renderError().isNull()) throw Error(stage->renderError());
  return stage;
}

Ref<Component> SarvikClipboard::build(MarkupTemplate& markup, Container* target) {
  const Ref<StageContainer> stage = read(markup.markup(), nullptr, markup.withNewIds());
  stage->runtime()->gc();
  const auto pasted = make<PastedTree>(stage);
  Ref<Component> root = pasted->takeRoot();
  if (!root) return nullptr;
  pasted_[root] = pasted;
  if (target) {
    // The root needs a parent before settle(), which throws without one. If adding the root has
    // already settled it through its event, the second call returns at once.
    target->addChild(root);
    pasted->settle();
  }
  return root;
}

Ref<Component> SarvikClipboard::paste(Container* target) {
  if (isEmpty()) return nullptr;
  MarkupTemplate markup(kvml_);
  return build(markup, target);
}

Ref<Container> SarvikClipboard::duplicateContainer(const QString& text) {
  if (text.isEmpty()) return nullptr;
  MarkupTemplate markup(text);
  return duplicateContainer(markup);
}

Ref<Container> SarvikClipboard::duplicateContainer(MarkupTemplate& markup) {
  return dynamic_cast<Container*>(build(markup, nullptr).get());
}

Ref<Container> SarvikClipboard::duplicateContainer(Container& container) {
  // References are made absolute, and null markup means that the container belongs to no document.
  const QString markup = write(container, true);
  return markup.isNull() ? nullptr : duplicateContainer(markup);
}

Ref<StageContainer> SarvikClipboard::duplicateDashboard(StageContainer* stage) {
  Ref<StageContainer> shown = stage;
  if (!shown) shown = clipboardDocuments()->shownDashboard();
  if (!shown) return nullptr;
  const QString markup = clipboardDocuments()->writeDashboard(*shown->runtime());
  if (const QString& error = shown->runtime()->lastSerialiserError(); markup.isNull() && !error.isNull())
    throw Error(error);
  return clipboardDocuments()->openLocalDashboard(markup, QStringLiteral("%1 (Copy)").arg(shown->label()));
}

}  // namespace sarvik
