#pragma once

#include <optional>

#include "core/function.h"
#include "core/record.h"
#include "core/watch.h"
#include "dashboard/contracts/iauto_size.h"
#include "dashboard/contracts/ichart_widget.h"
#include "dashboard/contracts/ineed_clear.h"
#include "dashboard/contracts/iresizable_duct.h"
#include "media/component/transparent_png_loader.h"
#include "px/brushes/image_address.h"
#include "toolkit/geometry.h"

namespace sarvik {

class KvMediaAppProperty;
class MediaPlaceholder;
class WidgetHolder;
class WidgetHost;

// Shows the picture, or hosts the widget, that its `url` names. What cannot be shown gets a placeholder, and
// keeps its address and its records.
class KvMedia : public TransparentPngLoader,
                public ImageAddress,
                public IAutoSize,
                public INeedClear,
                public IResizableDuct,
                public IHostedWidget {
  KV_OBJECT(KvMedia)
  KV_MEMBER(bool, contentLoaded, setContentLoaded, false)
  KV_MEMBER(QString, customEvents, setCustomEvents)  // what behaviours can start on, joined with commas

 public:
  static inline QString defaultIcon = QStringLiteral("mediaIcon");  // the built-in picture for an empty url

  KvMedia();
  ~KvMedia() override;

  // --- the address (kv_media.cpp) ---
  // An ord or a web address. It takes effect on the display, where the document's host is known.
  const QString& url() const { return deferredUrl_.isNull() ? url_ : deferredUrl_; }
  void setUrl(const QString& url);
  void forceReload(const Value&);  // a picture at once; for a widget the user is asked how
  enum class ReloadAction : uint8_t { ReloadMedia, UpdateProperties, Reset };
  void reloadWidget(ReloadAction action);
  bool clearAll() override;
  bool isClean() const override { return isClean_; }

  // --- references (kv_media_references.cpp) ---
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

  // --- the display (kv_media_display.cpp) ---
  const Ref<Rectangle>& contentScale9() const { return contentScale9_; }  // in the picture's pixels
  void setContentScale9(const Ref<Rectangle>& grid);
  void setMaintainAspectRatio(bool maintain) override;
  void updateScale9();
  bool isScale9Available() const;
  ImageData* originalBitmapData() const { return bitmap() ? bitmap()->data() : nullptr; }
  bool disableScaling() const { return scaleContentBefore_.has_value(); }
  void setDisableScaling(bool disable);  // `scaleContent` is false meanwhile
  bool storedScaleContent() const { return scaleContentBefore_.value_or(scaleContent()); }
  bool visibleInEditModeOnly() const { return !modeWatchers_.empty(); }
  void showInEditModeOnly();
  void doAutoSize() override;
  bool resizeEnabled() const override { return contentWidth() > 0 && contentHeight() > 0; }
  bool getDuctMode() const override { return contentScale9_; }
  void adjustSnappingPoints(const Ref<ObservableList>& points, const ResizeEvent& firstResize) override;

  // --- the hosted widget (kv_media_widget.cpp) ---
  Object* nestedApplication() const;
  Ref<List> propertiesAndValues() const;                  // the records that documents keep
  void setPropertiesAndValues(const Value& records);      // a list of any kind, or one alone
  Ref<List> nestedAppPropertiesAndValues() const;         // all records
  Ref<List> nestedAppProperties() const;                  // their descriptors
  Ref<Record> editableProperties() const;                 // the records by name
  Ref<List> buildEditableProperties() const;              // the lines of an inspector
  Value getNestedAppProperty(const QString& name) const;  // an Error when it is not declared
  bool hasNestedAppProperty(const QString& name) const { return nestedAppDescriptor(name); }
  PropertyDescriptor* nestedAppDescriptor(const QString& name) const override;
  Object* nestedAppProperty(const QString& name) const override;
  void updateSharedProperty(IDynamicProperty& property) override;

  // What the widget's services lead to.
  Ref<Object> createItemRendererInstance(const QString& name);
  void releaseItemRendererInstance(const QString& name, const Value& renderer);
  void setItemRendererData(const Value& renderer, const Value& row);
  void refreshItemRenderers(const QString& name, const Ref<Function>& add, const Ref<Function>& remove,
                            const Ref<Function>& data, bool showLoading);
  void getRendererForData(const QString& name, const Ref<Function>& callback, const Value& row);
  bool haveFeedback() const;
  void feedbackAfterFieldsSelecting();
  Ref<Record> getAlldynamicProperties() const;

 protected:
  virtual Ref<Object> translateToSymbol(const QString& /*url*/) const { return nullptr; }  // a new widget
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  Name addressField() const override { return "url"_n; }
  QString ownHostText() const override { return QStringLiteral(""); }

 private:
  void applyUrl(QString url);
  void followWithLabel(const QString& url);
  void load();
  void loadPicture();
  void loadWidget();
  void lookForDeclaration(const WeakRef<WidgetHolder>& holder, int framesLeft);
  void dropWidget();
  void contentArrived();
  void stopInnerChange(Event& event);
  void showPlaceholder();
  void hidePlaceholder();
  void followMode();
  WidgetHost& host();
  Ref<KvMediaAppProperty> recordOf(const QString& name) const;
  std::vector<Ref<KvMediaAppProperty>> ordRecords() const;

  QString url_;
  QString deferredUrl_;
  QString shownFile_;  // the address of the picture or the name of the widget: another one is loaded anew
  Ref<Rectangle> contentScale9_;
  Ref<WidgetHost> host_;  // pictures have none
  WeakRef<MediaPlaceholder> placeholder_;
  std::vector<Subscription> modeWatchers_;
  std::optional<bool> scaleContentBefore_;
  bool isClean_ = false;
};

}  // namespace sarvik
