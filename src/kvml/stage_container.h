#pragma once

#include "kvml/kvml_runtime.h"
#include "toolkit/container.h"

namespace sarvik {

// Shows one document. The objects of the document are its members, by their ids; names of its own come first.
class StageContainer : public Container, public IKVMLStageContainer {
  KV_OBJECT(StageContainer)

 public:
  StageContainer();

  // Setting markup, also the same again, clears the stage and shows the document. It never throws: when the
  // document can't be shown, the stage is empty and says why.
  const QString& mxml() const { return mxml_; }
  virtual void setMxml(const QString& markup);
  const QString& renderError() const { return renderError_; }  // null when all went well
  void showRenderError(const QString& text);
  virtual void clearStage();

  KVMLRuntime* runtime() const override { return runtime_; }
  IKVMLDeserializer* deserializer() const { return deserializer_; }
  void setDeserializer(Ref<IKVMLDeserializer> reader) { deserializer_ = std::move(reader); }
  bool async() const { return runtime_->async(); }
  void setAsync(bool async) { runtime_->setAsync(async); }

  // What belongs to the document while it is in use, like its contexts: given up when the stage has been off
  // the display for a while, and taken up again when it returns.
  virtual void stageClearAll() {}
  virtual void stageRestoreAll() {}

  bool hasMember(Name name) const override;
  Value get(Name name) const override;
  bool set(Name name, const Value& value) override;
  bool remove(Name name) override;
  std::vector<Name> keys() const override;

 protected:
  void layoutChrome(QSizeF size) override;
  virtual QString errorTitle() const { return QStringLiteral("This dashboard cannot be shown"); }

 private:
  Ref<KVMLRuntime> runtime_;
  Ref<IKVMLDeserializer> deserializer_;
  QString mxml_;
  QString renderError_;
  Ref<Component> errorText_;
};

}  // namespace sarvik
