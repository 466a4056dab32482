#pragma once

#include "core/function.h"
#include "toolkit/component.h"

namespace sarvik {

// One block of the web page around the program, kept at this component's place; it shows an address or a
// piece of markup. Without such a page no call is made and nothing is shown.
//
// Half a second after it has left the display it is deleted for good, and sends "iFrameDeleted".
class WebPage : public Component {
  KV_OBJECT(WebPage)
  KV_MEMBER_THEN(bool, allowScrolling, setAllowScrolling, scrollingChanged, true)
  KV_MEMBER_THEN(bool, loadCompleted, setLoadCompleted, visibilityChanged, false)
  KV_MEMBER_THEN(bool, overlapped, setOverlapped, visibilityChanged, false)  // by pop-ups

 public:
  static constexpr const char* IFRAME_DELETED = "iFrameDeleted";
  static constexpr double REMOVE_IFRAME_DELAY = 500;
  static constexpr int behind = -1, inFront = 10;  // of the application

  WebPage();
  ~WebPage() override;

  // Each takes the other's place, and is loaded again whenever it is written.
  const QString& source() const { return source_; }
  void setSource(const QString& address);
  const QString& html() const { return html_; }
  void setHtml(const QString& markup);

  int zIndex() const { return zIndex_; }
  void setZIndex(int index);
  double bgColor() const { return bgColor_; }  // NaN: none
  void setBgColor(double color);
  bool containsApplet() const { return containsApplet_; }
  void setContainsApplet(bool contains);
  bool webVisible() const { return !overlapped_ && visible() && loadCompleted_; }
  void setVisible(bool visible) override;

  void resetFocus();
  void finalize();  // takes the block out of the page

 protected:
  void createChildren() override;
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  Value callPage(const char* function, Arguments arguments = {}) const;  // the block's id goes first
  void markChanged(bool& mark);
  void scrollingChanged();
  void visibilityChanged();
  void commitSource();
  void commitHtml();
  void commitHole();
  QRectF placeInPage(QSizeF size) const;
  void loaded();
  void leftStage();
  void enteredStage() { removal_.cancel(); }
  void deleteForGood();

  struct Changes {
    bool source = false, html = false, zIndex = false, color = false, scrolling = false, visibility = true;
  };

  QString componentId_;  // of the block; null until there is one
  QString source_;
  QString html_;
  double bgColor_ = unset;
  int zIndex_ = behind;
  Changes changed_;
  PendingCall removal_;
  bool containsApplet_ = false;
  bool hasHole_ = false;
  bool isDeleted_ = false;
};

}  // namespace sarvik
