/*
 * Declares the stage that shows the document of an include. Address and host live in the context,
 * the document's properties in a holder object and the fetching in a loader, so many accessors
 * just pass through. Setters record a change, and the next commit acts on it.
 */
#pragma once

#include "stage/loading/document_loader.h"
#include "stage/loading/removal_sweep.h"
#include "stage/loading/stage_common_context.h"
#include "stage/properties/document_properties.h"

namespace sarvik {

class KVMLInclude;

// The stage inside an include. Its document has a context and properties of its own; its dynamic properties
// are merged with those of the container that wraps the include.
class KVMLIncludeStage : public StageContainer, public virtual INeedClear, public virtual IModelContainer {
  KV_OBJECT(KVMLIncludeStage)

 public:
  struct Place {
    QString host;
    QString ord;
  };
  static Place placeOf(const QString& ord);  // a web address names its own host, all else the user's

  KVMLIncludeStage();

  QString ord() const { return context_->currentFullNavOrd(); }
  void setOrd(const QString& ord);  // and the host with it; the same again loads again
  QString host() const { return context_->host(); }
  void setHost(const QString& host);

  // Points to what holder() returns by reference, so it is not null, while dynamicProperties() can
  // be.
  VirtualSarvikContainer* propertyBox() const { return &properties_->holder(); }
  void setPropertyBox(VirtualSarvikContainer* holder) { properties_->setHolder(holder); }
  Ref<ObservableList> dynamicProperties() const override;
  void setDynamicProperties(const Ref<ObservableList>& properties) override;
  bool isIncludedDocument() const override { return true; }
  Ref<ObservableList> dashboardStoredProperties() const { return propertyBox()->dashboardProperties(); }
  void setDashboardStoredProperties(const Ref<ObservableList>& list) {
    propertyBox()->setDashboardProperties(list);
  }
  Ref<ObservableList> storedSystemProperties() const { return propertyBox()->systemProperties(); }
  void setStoredSystemProperties(const Ref<ObservableList>& list) {
    propertyBox()->setSystemProperties(list);
  }

  bool scrollbarsCustomized() const { return properties_->scrollbarsCustomized(); }
  void setScrollbarsCustomized(bool customized) { properties_->setScrollbarsCustomized(customized); }
  KvColorMatrixFilter* scrollColorFilter() const { return properties_->scrollColorFilter(); }
  void setScrollColorFilter(KvColorMatrixFilter* filter) { properties_->setScrollColorFilter(filter); }
  void scrollColorFilterChanged();

  void showLoadingIndicator(bool progress = false) { loader_->showIndicator(progress); }
  void hideLoadingIndicator() { loader_->hideIndicator(); }

  // Empties the stage but does not set isClean_, so another ord can be loaded afterwards.
  void clearStage() override;
  bool clearAll() override;  // ends its life
  bool isClean() const override { return isClean_; }

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  // The direct parent if it is an include, otherwise null; callers have to check.
  KVMLInclude* include() const;
  void arrived(const DocumentLoader::Document& document);
  void objectCreated(KVMLDeserializationEvent& event);
  void readingEnded(KVMLRenderEvent& event);
  void synchronizeProperties();
  void updateParentProperties();
  void cleanParentProperties();

  // Members are initialised in this order, so context and loader exist before the constructor
  // builds properties_ and sweep_.
  Ref<SarvikStageCommonContext> context_ = make<SarvikStageCommonContext>();
  Ref<DocumentLoader> loader_ = make<DocumentLoader>(*this);
  Ref<DocumentProperties> properties_;
  Ref<RemovalSweep> sweep_;
  // Set by setOrd and taken back by the commit that acts on it; it survives commits that still
  // wait for a login.
  bool ordChanged_ = false;
  // Set at the end of clearAll and not taken back; commits load nothing afterwards.
  bool isClean_ = false;
};

}  // namespace sarvik
