#pragma once

#include "core/weak_table.h"
#include "dashboard/clipboard/clipboard_documents.h"

namespace sarvik {

class MarkupTemplate;
class PastedTree;
class Xml;

// Copies containers as markup and builds new ones from it, for the menus, for repeaters and for symbols. A
// copy has ids of its own, everything inside it exists at once, and its bindings to objects around it find
// them in the document that it is first shown in.
class SarvikClipboard {
 public:
  static SarvikClipboard& instance();

  const QString& kvml() const { return kvml_; }  // null while it is empty
  bool isEmpty() const { return kvml_.isNull(); }
  Container* lastCopiedInstance() const { return lastCopied_; }

  // References to servers are copied in full unless they are to stay as they are; the container keeps its own
  // either way. A container outside of documents leaves the clipboard empty.
  void copy(Container& container, bool makeAbsolute = true);
  // What the clipboard holds, as a new component; none when it is empty. Without a target the caller finds a
  // place.
  Ref<Component> paste(Container* target = nullptr);

  // The same past the clipboard.
  QString getContainerXML(Container& container);  // references as they are
  Ref<Container> duplicateContainer(Container& container);
  Ref<Container> duplicateContainer(const QString& markup);   // none when it is no container
  Ref<Container> duplicateContainer(MarkupTemplate& markup);  // for those who need many
  // Without a stage that of the shown dashboard, if there is one.
  Ref<StageContainer> duplicateDashboard(StageContainer* stage = nullptr);

  // Markup as it is after a change that is made to its objects, in a document like the other one.
  QString rewrite(const QString& markup, IKVMLRuntime& other,
                  const std::function<void(Container& stage)>& change);

 private:
  QString write(Container& container, bool makeAbsolute);
  Ref<Component> build(MarkupTemplate& markup, Container* target);
  Ref<StageContainer> read(const QString& markup, IKVMLRuntime* other, Xml* parsed = nullptr);

  QString kvml_;
  WeakRef<Container> lastCopied_;
  WeakTable<Ref<PastedTree>> pasted_;  // by root
};

}  // namespace sarvik
