#pragma once

#include "core/record.h"
#include "kvml/stage_container.h"
#include "stage/properties/virtual_container.h"

namespace sarvik {

// The properties of the document on one stage. Their holder is an object of the document, so each question
// looks into the id table anew.
class DocumentProperties : public Object {
 public:
  enum class Missing : uint8_t { Add, Skip };  // facts that the document has no property for
  static constexpr QLatin1String holderId{"dashboardPropertyBox"};

  // `colorChanged` is called when the scroll bars are to have another colour.
  DocumentProperties(StageContainer& stage, std::function<void()> colorChanged);

  // The bare collections of older documents move into the holder.
  VirtualSarvikContainer* existingHolder();
  VirtualSarvikContainer& holder();  // made when the document has none
  void setHolder(VirtualSarvikContainer* holder);
  void clear();  // before the document goes

  KvColorMatrixFilter* scrollColorFilter() const { return filter_; }
  void setScrollColorFilter(KvColorMatrixFilter* filter);
  bool scrollbarsCustomized() const { return isCustomized_; }
  void setScrollbarsCustomized(bool customized);

  void applyParameters(const Record& parameters);  // to the first text property of each name
  void fillInDevice(Missing missing);
  void fillInUser(Missing missing);
  void fillInFile(const QString& path);

 private:
  VirtualSarvikContainer* declaredHolder() const;
  void takeOverBareCollections();
  void takeSettingsOf(VirtualSarvikContainer* holder);
  void follow(KvColorMatrixFilter* filter);
  void colorChanged() { colorChanged_(); }

  StageContainer& stage_;
  std::function<void()> colorChanged_;
  WeakRef<VirtualSarvikContainer> known_;
  Ref<KvColorMatrixFilter> filter_;
  bool isCustomized_ = false;
};

void rebuildInspectorSoon();  // it has other properties to show

// Colours the scroll bars inside the component; none leaves them as they are drawn.
void colorScrollBars(Component& component, const KvColorMatrixFilter* filter);

}  // namespace sarvik
