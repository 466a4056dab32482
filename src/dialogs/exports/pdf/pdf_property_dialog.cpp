/*
 * Builds a form filled from the stored report settings and, on OK, makes a new settings object of
 * what it holds. That object is stored and also handed to the PDF export, so both work from the
 * same choices. Cancel closes the dialog without storing anything.
 */
#include "dialogs/exports/pdf/pdf_property_dialog.h"

#include "dialogs/exports/pdf/pdf_generator.h"
#include "environment/preferences/local_settings.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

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
  // A stored size that is not on the list gives -1; then the second entry is selected.
  sizeCombo_->setSelectedIndex(index < 0 ? 1 : index);

  backgroundColorEditor_ = addColorEditor("Background Color", stored->backgroundColor());
  textColorEditor_ = addColorEditor("Text Color", stored->textColor());

  showLogoCheckBox_ = add(make<CheckBox>());
  showLogoCheckBox_->setLabel("Show Logo");
  showLogoCheckBox_->setHeight(Design::fingerSize);
  showLogoCheckBox_->setStyle("themeColor"_n, Design::accent);
  showLogoCheckBox_->setStyle("horizontalGap"_n, Design::gap);
  showLogoCheckBox_->setSelected(stored->showLogo());

  // The chosen mode is kept as text, which PDFGenerator compares with "orientSingle" and
  // "Portrait". Any text but "Portrait" gives landscape pages, so a single page is landscape too.
  orientation_ = add(make<PageModes>(PageModes::Offer::AlsoSinglePage, stored->orientation()));
  addButton("OK", {this, &PdfPropertyDialog::confirm});
  addButton("Cancel", {this, &PdfPropertyDialog::close});
}

Container* PdfPropertyDialog::addRow(const QString& label) {
  HBox* row = add(make<HBox>());
  row->setPercentWidth(100);
  row->setClipContent(false);
  row->setStyle("verticalAlign"_n, "middle");
  // The label takes the width that is left, which moves the control added after it to the right
  // end.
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

void PdfPropertyDialog::confirm() {
  const auto settings = make<PdfSettingsModel>();
  settings->setSize(sizeCombo_->value().toText());
  settings->setOrientation(orientation_->chosen());
  settings->setBackgroundColor(backgroundColorEditor_->selectedColor());
  settings->setTextColor(textColorEditor_->selectedColor());
  settings->setShowLogo(showLogoCheckBox_->selected());
  SarvikLocalSettings::instance().setPdfSettings(settings);

  // Taken before closing, after which only local variables are used, since the dialog may not
  // outlive close. If the canvas is gone, the settings are stored but no export starts.
  const Ref<Container> canvas = targetCanvas_.get();
  close();
  if (canvas) make<PDFGenerator>(*canvas, settings)->start();
}

}  // namespace sarvik
