#include "dialogs/exports/pdf/pdf_property_dialog.h"

#include "dialogs/exports/pdf/pdf_generator.h"
#include "environment/preferences/local_settings.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

namespace {

struct PageMode {
  const char* label;
  const char* orientation;
  std::vector<QRectF> outlines;  // of its picture, around the middle
};

std::vector<PageMode> pageModes() {
  return {{"Portrait", "Portrait", {{-20, -30, 40, 60}}},
          {"Landscape", "Landscape", {{-30, -20, 60, 40}}},
          {"Single Bitmap", "orientSingle", {{-30, -20, 60, 20}, {-30, 0, 30, 20}, {0, 0, 30, 20}}}};
}

// A card with the picture of a page over its name, all of which takes the finger.
class PageModeButton : public RadioButton {
 public:
  explicit PageModeButton(const PageMode& mode) : outlines_(mode.outlines) {
    setLabel(mode.label);
    setValue(mode.orientation);
    setGroupName("pageOrientation");
    setPercentWidth(100);
    setMinWidth(0);
    setHeight(108);
    setStyle("icon"_n, nullptr);
    setStyle("textAlign"_n, "center");
    setStyle("fontSize"_n, Design::smallFont);
    setStyle("paddingTop"_n, 76);
    addEventListener("change"_n, Listener(this, &PageModeButton::invalidateDisplay));
  }

 protected:
  void updateDisplay(QSizeF size) override {
    RadioButton::updateDisplay(size);
    Drawing& card = drawing();
    card.clear();
    card.lineStyle(selected() ? 2 : 1, selected() ? Design::accent : Design::hairline);
    card.roundRect(QRectF(QPointF(), size).adjusted(1, 1, -1, -1), Design::radius);
    card.lineStyle(2, selected() ? Design::accent : 0xCCCCCC);
    for (const QRectF& outline : outlines_)
      card.roundRect(outline.translated(std::round(size.width() / 2), 42), 2);
    card.noLine();
  }

 private:
  std::vector<QRectF> outlines_;
};

}  // namespace

PdfPropertyDialog::PdfPropertyDialog(Container& targetCanvas)
    : Dialog("Report settings"), targetCanvas_(&targetCanvas) {
  const Ref<PdfSettingsModel> stored = SarvikLocalSettings::instance().pdfSettings();
  setWidth(380);
  setStyle("verticalGap"_n, 8);

  std::vector<Value> sizes;
  for (const QString& name : PdfDocument::sizeNames())
    sizes.emplace_back(Record::of({{"label"_n, name}, {"data"_n, name}}));
  sizeCombo_ = addRow("Size: ")->add(make<KvSkinedComboBox>());
  Design::dressField(*sizeCombo_);
  sizeCombo_->setWidth(140);
  sizeCombo_->setDataProvider(make<ObservableList>(std::move(sizes)));
  const auto index = int(PdfDocument::sizeNames().indexOf(stored->size()));
  sizeCombo_->setSelectedIndex(index < 0 ? 1 : index);

  backgroundColorEditor_ = addColorEditor("Background Color", stored->backgroundColor());
  textColorEditor_ = addColorEditor("Text Color", stored->textColor());

  showLogoCheckBox_ = add(make<CheckBox>());
  showLogoCheckBox_->setLabel("Show Logo");
  showLogoCheckBox_->setHeight(Design::fingerSize);
  showLogoCheckBox_->setStyle("themeColor"_n, Design::accent);
  showLogoCheckBox_->setStyle("horizontalGap"_n, Design::gap);
  showLogoCheckBox_->setSelected(stored->showLogo());

  addOrientations(stored->orientation());
  addButton("OK", {this, &PdfPropertyDialog::confirm});
  addButton("Cancel", {this, &PdfPropertyDialog::close});
}

Container* PdfPropertyDialog::addRow(const QString& label) {
  HBox* row = add(make<HBox>());
  row->setPercentWidth(100);
  row->setClipContent(false);
  row->setStyle("verticalAlign"_n, "middle");
  row->add(Design::label(label, {}))->setPercentWidth(100);
  return row;
}

ColorPicker* PdfPropertyDialog::addColorEditor(const QString& label, uint32_t color) {
  ColorPicker* editor = addRow(label)->add(make<ColorPicker>());
  editor->setStyleName("plainButton");
  editor->setWidth(Design::fingerSize);
  editor->setHeight(Design::fingerSize);
  editor->setSelectedColor(color);
  return editor;
}

void PdfPropertyDialog::addOrientations(const QString& chosen) {
  HBox* row = add(make<HBox>());
  row->setPercentWidth(100);
  row->setClipContent(false);
  row->setStyle("horizontalGap"_n, 6);
  const bool isKnown = chosen == u"Portrait" || chosen == u"orientSingle";
  for (const PageMode& mode : pageModes()) {
    orientations_.emplace_back(row->add(make<PageModeButton>(mode)));
    orientations_.back()->setSelected((isKnown ? chosen : "Landscape") == QLatin1String(mode.orientation));
  }
}

void PdfPropertyDialog::confirm() {
  const auto settings = make<PdfSettingsModel>();
  settings->setSize(sizeCombo_->value().toText());
  for (const Ref<RadioButton>& button : orientations_)
    if (button->selected()) settings->setOrientation(button->value().toText());
  settings->setBackgroundColor(backgroundColorEditor_->selectedColor());
  settings->setTextColor(textColorEditor_->selectedColor());
  settings->setShowLogo(showLogoCheckBox_->selected());
  SarvikLocalSettings::instance().setPdfSettings(settings);

  const Ref<Container> canvas = targetCanvas_.get();
  close();
  if (canvas) make<PDFGenerator>(*canvas, settings)->start();
}

}  // namespace sarvik
