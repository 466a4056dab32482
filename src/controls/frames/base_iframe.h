#pragma once

#include "controls/pages/html_string_rewriter.h"
#include "controls/pages/web_page.h"
#include "toolkit/controls/containers/canvas.h"

namespace sarvik {

class AutoLoginEvent;
class FrameNotice;

// Shows a web page, given by its address or as markup. It logs in to the page's domain first, and its
// mediators say whether the page is shown and whether it lies behind the application. Where there is no page
// around the program, a notice stands in its place.
class BaseIFrame : public Canvas {
  KV_OBJECT(BaseIFrame)

 public:
  static inline const QString TYPE_REMOTE = QStringLiteral("remote");
  static inline const QString TYPE_LOCAL = QStringLiteral("local");
  static inline const QString AT_NONE = QStringLiteral("none");
  static inline const QString AT_RAZORUD_AX = QStringLiteral("razorudAX");  // with the frame's own token
  static inline const QString AT_NATIVE_RAZORUD_AX = QStringLiteral("nativeRazorudAX");  // with the viewer's
  static inline const QString AT_SKYSPARK = QStringLiteral("skyspark");                  // the same

  BaseIFrame();

  const QString& source() const { return source_; }
  virtual void setSource(const QString& address);
  const QString& actualSource() const { return actualSource_; }  // what is loaded
  void forceReload();
  const QString& html() const { return html_; }
  void setHtml(const QString& markup);
  const QString& type() const { return type_; }
  void setType(const QString& type);  // an Error for any but the two
  const QString& autoLoginType() const { return autoLoginType_; }
  virtual void setAutoLoginType(const QString& type);
  const QString& auth() const { return auth_; }
  virtual void setAuth(const QString& token);
  bool allowScrolling() const { return page_->allowScrolling(); }
  void setAllowScrolling(bool allow);

  WebPage& page() const { return *page_; }
  void setVisible(bool visible) override;
  bool containsPoint(QPointF local) const override { return QRectF(QPointF(), ownSize()).contains(local); }

 protected:
  void loadSource(const QString& stored, const QString& actual);  // if it is another, or a reload is forced
  void renameSource(const QString& stored);                       // another form of the same address
  virtual bool needsLogin() const;
  virtual QString loginToken() const;
  void loginChanged();

  virtual void addMediators();
  void addPropertyMediator(const Ref<Object>& mediator);  // an Error for what is none
  virtual void clearMediators();
  void handleShouldMoveToBackgroundChange();
  virtual bool updatedShouldBeVisible() const;
  virtual bool updatedShouldShowInBackground() const;
  virtual void addHtmlRewriters();
  virtual void containsAppletChange() {}

  void createChildren() override;
  void commitProperties() override;
  void measure() override { setMeasured(400, 300); }
  void updateDisplay(QSizeF size) override;

  std::vector<std::unique_ptr<IHTMLStringRewriter>> rewriters_;

 private:
  void markChanged(bool& mark);
  void handleShouldBeVisibleChange() { markChanged(changed_.visibility); }
  void appletChanged();
  void logInAndLoad();
  void loginEnded(AutoLoginEvent& event);
  QString rewrittenHtml() const;
  void onDeleted();

  struct Changes {
    bool source = false, login = false, html = false, visibility = true, stacking = true;
  };

  const Ref<WebPage> page_ = make<WebPage>();
  FrameNotice* notice_ = nullptr;
  std::vector<Ref<Object>> mediators_;
  QString source_;
  QString actualSource_;
  QString html_;
  QString type_ = TYPE_REMOTE;
  QString autoLoginType_ = AT_NONE;
  QString auth_;
  Changes changed_;
  bool isReloadForced_ = false;
  bool shouldBeVisible_ = false;
  bool isInBackground_ = true;
};

}  // namespace sarvik
