#pragma once

#include "controls/buttons/kv_button_base.h"
#include "live/contracts/irelativizable.h"
#include "live/ords/runtime_context.h"

namespace sarvik {

// The button that opens a dashboard or a web address, except while the dashboard is edited.
class KvButton : public KvButtonBase, public IRelativizable {
  KV_OBJECT(KvButton)

 public:
  KvButton();

  const QString& url() const { return url_; }  // as the document stores it
  void setUrl(const QString& url);
  const QString& actualUrl();  // what a click opens

  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 private:
  void resolve();
  void navigate();

  QString url_;
  QString actualUrl_ = QStringLiteral("");
  WeakRef<SarvikRuntimeContext> context_;
  bool awaitsPlace_ = false;  // the ord was written before the document's place was known
};

}  // namespace sarvik
