#pragma once

#include "dashboard/contracts/istage_navigator.h"
#include "docking/contracts/idock_layer.h"
#include "environment/navigation/istage_container.h"
#include "stage/editors/renderer_editors.h"
#include "stage/loading/document_loader.h"
#include "stage/loading/removal_sweep.h"
#include "stage/loading/stage_common_context.h"
#include "stage/navigation_history.h"
#include "stage/properties/document_properties.h"

namespace sarvik {

// The stage of the dashboards. It is told a host and an ord or a file, and fetches and shows the document
// with the next commit; a load waits until the stage is complete and knows its host.
class SarvikStageContainer : public ISarvikStageContainer,
                             public virtual IDockLayer,
                             public virtual IModelContainer,
                             public virtual IStageNavigator {
  KV_OBJECT(SarvikStageContainer)

 public:
  // Sent when a fetched document was handed to the runtime, and when a fetch has failed.
  static constexpr const char* CONTENT_LOAD_COMPLETE = "SarvikStageContainer_contentLoadComplete";

  SarvikStageContainer();

  // --- what is shown ---
  QString host() const override { return context_->host(); }
  void setHost(const QString& host) override;
  QString dataHost() const { return context_->dataHost(); }
  void setDataHost(const QString& host);
  QString ord() const override { return context_->currentFullNavOrd(); }
  void setOrd(const QString& ord) override;  // the same again does nothing while it is shown or on its way
  QString file() const override { return context_->currentFilePath(); }
  void setFile(const QString& file) override;
  QString fileToSave() const;  // also of a dashboard that was opened by the ord of its file
  QString address() const { return showsFile() ? file() : ord(); }  // of what is shown, or on its way
  void invalidateFile() override;
  void reloadDashboard() override;
  bool awaitsDocument() const { return ordChanged_ || fileChanged_ || loader_->isFetching(); }
  void setMxml(const QString& markup) override;
  void clearStage() override;  // also gives up the document that is on its way
  void clearStageContainer() override;
  void stageClearAll() override;
  void stageRestoreAll() override;

  void showLoadingIndicator(bool progress = false) { loader_->showIndicator(progress); }
  void hideLoadingIndicator() { loader_->hideIndicator(); }
  BaseLoadingAnimation* loadingIndicator() const { return loader_->indicator(); }

  // --- the dashboard's properties ---
  Ref<Object> propertyBox() override { return &properties_->holder(); }
  void setPropertyBox(VirtualSarvikContainer* holder) { properties_->setHolder(holder); }
  Ref<ObservableList> dynamicProperties() const override;
  void setDynamicProperties(const Ref<ObservableList>& properties) override;
  Ref<ObservableList> dashboardStoredProperties() const;
  void setDashboardStoredProperties(const Ref<ObservableList>& properties);
  Ref<ObservableList> dashboardSystemProperties() const;
  void setDashboardSystemProperties(const Ref<ObservableList>& properties);
  bool allowContextMenuInViewer() const override;
  void setAllowContextMenuInViewer(bool allow);
  bool scrollbarsCustomized() const { return properties_->scrollbarsCustomized(); }
  void setScrollbarsCustomized(bool customized) { properties_->setScrollbarsCustomized(customized); }
  KvColorMatrixFilter* scrollColorFilter() const { return properties_->scrollColorFilter(); }
  void setScrollColorFilter(KvColorMatrixFilter* filter) { properties_->setScrollColorFilter(filter); }
  void scrollColorFilterChanged();  // also sends an event of that name

  // --- from dashboard to dashboard ---
  void navTo(const QString& ord, const Ref<Record>& parameters = {}) override;
  void navBack() override { goThroughHistory(-1); }
  void navForward() override { goThroughHistory(1); }
  void updateLabelFromOrd() override;
  QString toolTip() const;  // the ord as people read it; never shown as a tip
  QString getURLLink() const override;

  void initRendererComponentEditor(Container& renderer, Object& owner, const QString& property) {
    editors_->open(renderer, owner, property);
  }

  bool enableDockLowerLevel() const override { return true; }
  bool enableDockHigherLevel() const override { return false; }

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  void completed();
  bool showsFile() const;
  bool hasDocument() const;  // shown, or on its way
  void changeOrd(const QString& ord);
  void load(const QString& address);
  void arrived(const QString& address, const DocumentLoader::Document& document);
  void objectCreated(KVMLDeserializationEvent& event);
  void readingEnded(KVMLRenderEvent& event);
  void fillInDocument();
  void refreshSystemProperties(const QString& file);
  void goThroughHistory(int steps);
  void open(const NavigationHistory::Entry& entry);

  Ref<SarvikStageCommonContext> context_ = make<SarvikStageCommonContext>();
  Ref<DocumentLoader> loader_ = make<DocumentLoader>(*this);
  Ref<DocumentProperties> properties_;
  Ref<RemovalSweep> sweep_;  // none until the stage is complete
  Ref<RendererEditors> editors_ = make<RendererEditors>(*this);
  NavigationHistory history_;
  QString loadedAddress_;  // of the document that is shown or asked for; none for given markup
  bool ordChanged_ = false;
  bool fileChanged_ = false;
};

}  // namespace sarvik
