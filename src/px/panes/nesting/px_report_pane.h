#pragma once

#include "px/panes/nesting/px_nesting_pane.h"
#include "px/widgets/picture_loader.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {

// A page: a header with a logo, its widgets one below the other, and a footer that tells when it was last
// laid out.
class PxReportPane : public PxNestingPane {
  KV_OBJECT(PxReportPane)
  KV_MEMBER_THEN(QString, logo, setLogo, invalidateProperties)

 public:
  PxReportPane();
  void registerSetters() override;

  // Until one is written it reads false, and its label shows all the same.
  bool pageNumber() const { return pageNumber_; }
  void setPageNumber(bool shown);
  bool timestamp() const { return timestamp_; }
  void setTimestamp(bool shown);

  HBox* header() const { return header_; }
  HBox* footer() const { return footer_; }
  PictureLoader* headerLogo() const { return headerLogo_; }
  Label* headerPageLabel() const { return pageLabel_; }
  Label* footerDateLabel() const { return dateLabel_; }

 protected:
  QRectF calculateClientRect(const QRectF& rect) const override;
  void commitProperties() override;
  void measure() override;
  void placeChildren() override;

 private:
  std::array<Container*, 3> bands() const { return {header_, content(), footer_}; }

  Ref<HBox> header_ = make<HBox>();
  Ref<HBox> footer_ = make<HBox>();
  Ref<PictureLoader> headerLogo_ = make<PictureLoader>();
  Ref<Label> pageLabel_ = make<Label>();
  Ref<Label> dateLabel_ = make<Label>();
  bool pageNumber_ = false;
  bool timestamp_ = false;
};

}  // namespace sarvik
