#include "toolkit/design/design.h"

#include "toolkit/design/flat_skin.h"
#include "toolkit/design/switch.h"
#include "toolkit/lists/list_base.h"

namespace sarvik::Design {

namespace {

void defineButton(const QString& name, uint32_t text, Styles styles) {
  define(name, {{"skin"_n, FlatSkin::staticClass()},
                {"color"_n, text},
                {"textRollOverColor"_n, text},
                {"textSelectedColor"_n, text},
                {"disabledColor"_n, muted},
                {"themeColor"_n, accent},
                {"fontSize"_n, bodyFont},
                {"fontWeight"_n, "bold"},
                {"cornerRadius"_n, radius},
                {"focusThickness"_n, 3},
                {"horizontalGap"_n, 6},
                {"paddingLeft"_n, gap},
                {"paddingRight"_n, gap}});
  define(name, styles);
}

void defineButtons() {
  defineButton("blueButton", surface,
               {{"backgroundColor"_n, accent}, {"paddingLeft"_n, margin}, {"paddingRight"_n, margin}});
  defineButton("plainButton", ink,
               {{"backgroundColor"_n, surface},
                {"borderThickness"_n, 1},
                {"borderColor"_n, outline},
                {"paddingLeft"_n, margin},
                {"paddingRight"_n, margin}});
  defineButton("quietButton", muted, {{"fontWeight"_n, "normal"}});
  defineButton("nightButton", onNight, {{"fontWeight"_n, "normal"}, {"themeColor"_n, accentOnNight}});
  define("closeButton", {{"icon"_n, glyphIcon(Glyph::Close)}}, "quietButton");
  define("onoffButton", {{"upSkin"_n, SwitchSkin::staticClass()},
                         {"downSkin"_n, SwitchSkin::staticClass()},
                         {"themeColor"_n, accent},
                         {"cornerRadius"_n, radius}});
}

void defineTexts() {
  define("heading", {{"color"_n, ink}, {"fontSize"_n, headingFont}, {"fontWeight"_n, "bold"}});
  define("title", {{"fontSize"_n, titleFont}}, "heading");
  define("caption", {{"color"_n, muted}, {"fontSize"_n, smallFont}, {"fontWeight"_n, "bold"}});
  define("hint", {{"color"_n, muted}, {"fontSize"_n, smallFont}});
  define("warning", {{"color"_n, danger}}, "hint");
  define("navigationInput", {{"color"_n, ink},
                             {"disabledColor"_n, muted},
                             {"fontSize"_n, bodyFont},
                             {"borderColor"_n, outline},
                             {"themeColor"_n, accent},
                             {"selectionRectColor"_n, accent},
                             {"cornerRadius"_n, radius},
                             {"paddingLeft"_n, gap},
                             {"paddingRight"_n, gap},
                             {"paddingTop"_n, gap},
                             {"paddingBottom"_n, gap},
                             {"verticalScrollBarStyleName"_n, "slimScrollBar"}});
}

void defineFields() {
  define("dialogField",
         {{"fillColors"_n, make<List>(std::vector<Value>{surface, surface})},
          {"fillAlphas"_n, make<List>(std::vector<Value>{1, 1})},
          {"highlightAlphas"_n, make<List>(std::vector<Value>{0, 0})},
          {"frameShade"_n, 0},
          {"paddingTop"_n, 0},
          {"paddingBottom"_n, 0}},
         "navigationInput");
  define("fieldButton", {{"paddingLeft"_n, 0}, {"paddingRight"_n, 0}}, "quietButton");
}

void defineCalendar() {
  define("monthTitle", {{"fontSize"_n, bodyFont}, {"textAlign"_n, "center"}}, "heading");
  define("monthTurner", {{"fontSize"_n, headingFont}}, "fieldButton");
  define("weekday", {{"textAlign"_n, "center"}}, "hint");
  const Styles narrow = {{"paddingLeft"_n, 0}, {"paddingRight"_n, 0}};
  defineButton("day", ink, {{"fontWeight"_n, "normal"}});
  defineButton("today", accent, {{"borderThickness"_n, 1}, {"borderColor"_n, accent}});
  defineButton("chosenDay", surface, {{"backgroundColor"_n, accent}});
  for (const char* name : {"day", "today", "chosenDay"}) define(name, narrow);
  define("dayOfOtherMonth", {{"color"_n, outline}}, "day");
}

void defineLists() {
  define("dialogMenu", {{"color"_n, ink},
                        {"fontSize"_n, bodyFont},
                        {"fontWeight"_n, "normal"},
                        {"disabledColor"_n, outline},
                        {"borderColor"_n, hairline},
                        {"dropShadowEnabled"_n, true}});
  define("slimScrollBar", {{"thickness"_n, 12},
                           {"trackSkin"_n, nullptr},
                           {"upArrowSkin"_n, nullptr},
                           {"downArrowSkin"_n, nullptr}});
  define("hiddenScrollBar", {{"thickness"_n, 0}, {"thumbSkin"_n, nullptr}}, "slimScrollBar");
  define("choiceList", {{"color"_n, ink},
                        {"fontSize"_n, bodyFont},
                        {"borderStyle"_n, "solid"},
                        {"borderColor"_n, hairline},
                        {"backgroundColor"_n, ground},
                        {"cornerRadius"_n, 3},
                        {"verticalScrollBarStyleName"_n, "slimScrollBar"}});
}

void defineWindows() {
  const Value white = make<List>(std::vector<Value>{surface});
  define("dialog", {{"color"_n, ink},
                    {"fontSize"_n, bodyFont},
                    {"leading"_n, 4},
                    {"borderColor"_n, hairline},
                    {"cornerRadius"_n, gap},
                    {"headerColors"_n, white},
                    {"footerColors"_n, white},
                    {"titleStyleName"_n, "dialogTitle"},
                    {"verticalScrollBarStyleName"_n, "slimScrollBar"},
                    {"paddingLeft"_n, margin},
                    {"paddingRight"_n, margin},
                    {"paddingTop"_n, margin},
                    {"paddingBottom"_n, margin}});
  define("dialogTitle", {{"fontSize"_n, titleFont},
                         {"closeButtonStyleName"_n, "closeButton"},
                         {"paddingLeft"_n, margin},
                         {"paddingTop"_n, 16},
                         {"paddingBottom"_n, 16}});
  define("dialogButtons", {{"horizontalAlign"_n, "right"},
                           {"horizontalGap"_n, gap},
                           {"paddingLeft"_n, margin},
                           {"paddingRight"_n, margin},
                           {"paddingTop"_n, gap},
                           {"paddingBottom"_n, gap}});
  define("dropDownPanel", {{"color"_n, ink},
                           {"fontSize"_n, bodyFont},
                           {"backgroundColor"_n, surface},
                           {"borderStyle"_n, "solid"},
                           {"borderColor"_n, hairline},
                           {"cornerRadius"_n, radius},
                           {"dropShadowEnabled"_n, true},
                           {"verticalGap"_n, 8},
                           {"verticalScrollBarStyleName"_n, "slimScrollBar"},
                           {"paddingLeft"_n, 8},
                           {"paddingRight"_n, 8},
                           {"paddingTop"_n, 8},
                           {"paddingBottom"_n, 8}});
  define("ordBrowserTabNavugator", {{"borderStyle"_n, "none"},
                                    {"tabHeight"_n, fingerSize - 4},
                                    {"tabWidth"_n, 96},
                                    {"paddingTop"_n, 6},
                                    {"horizontalGap"_n, 0},
                                    {"tabStyleName"_n, "dialogTab"},
                                    {"selectedTabTextStyleName"_n, "chosenDialogTab"}});
  define("dialogTab", {{"textSelectedColor"_n, accent}}, "quietButton");
  define("chosenDialogTab", {{"color"_n, accent}, {"fontWeight"_n, "bold"}});
  define("toast", {{"color"_n, ink},
                   {"fontSize"_n, smallFont},
                   {"borderColor"_n, hairline},
                   {"cornerRadius"_n, radius},
                   {"headerColors"_n, white},
                   {"titleStyleName"_n, "toastTitle"}});
  define("toastTitle", {{"closeButtonStyleName"_n, "closeButton"},
                        {"paddingRight"_n, 0},
                        {"paddingTop"_n, 10},
                        {"paddingBottom"_n, 10}});
  StyleSheet::instance().global().setStyle("modalTransparencyColor"_n, night);
}

}  // namespace

void install() {
  defineButtons();
  defineTexts();
  defineFields();
  defineCalendar();
  defineLists();
  defineWindows();
}

void define(const QString& name, Styles styles, const QString& base) {
  StyleSheet& sheet = StyleSheet::instance();
  StyleDeclaration& declaration = sheet.declaration(u'.' + name);
  if (!base.isEmpty())
    for (const auto& [style, value] : sheet.declaration(u'.' + base).values())
      declaration.setStyle(style, value);
  for (const auto& [style, value] : styles) declaration.setStyle(style, value);
}

void pad(Component& component, Edges paddings) {
  component.setStyle("paddingLeft"_n, paddings.left);
  component.setStyle("paddingTop"_n, paddings.top);
  component.setStyle("paddingRight"_n, paddings.right);
  component.setStyle("paddingBottom"_n, paddings.bottom);
}

void dressField(Component& field) {
  field.setStyleName("dialogField");
  field.setHeight(fingerSize);
  field.setPercentWidth(100);
  field.setMinWidth(0);
}

void dressList(ListBase& list) {
  list.setStyleName("choiceList");
  list.setStyle("paddingLeft"_n, gap);
  list.setStyle("paddingTop"_n, 0);
  list.setStyle("paddingBottom"_n, 0);
  list.setStyle("selectionColor"_n, 0xCFE2F6);
  list.setStyle("rollOverColor"_n, hairline);
  list.setHorizontalScrollPolicy("off");
  list.setRowHeight(fingerSize);
  list.setPercentWidth(100);
  list.setPercentHeight(100);
  list.setMinWidth(0);
  list.setMinHeight(0);
}

Ref<Button> button(const QString& label, const QString& styleName, const Listener& clicked) {
  auto button = make<Button>();
  button->setLabel(label);
  button->setStyleName(styleName);
  button->setMinHeight(fingerSize);
  button->addEventListener("click"_n, clicked);
  return button;
}

Ref<Button> toolButton(Glyph glyph, const QString& tip, const Listener& clicked) {
  const Ref<Button> tool = button("", "quietButton", clicked);
  pad(*tool, {});
  tool->setIcon(glyphIcon(glyph));
  tool->setToolTip(tip);
  tool->setWidth(fingerSize);
  tool->setHeight(fingerSize);
  return tool;
}

void enableTool(Button& tool, bool enabled) {
  tool.setEnabled(enabled);
  tool.setAlpha(enabled ? 1 : 0.3);
}

Ref<Label> label(const QString& text, const QString& styleName) {
  auto label = make<Label>();
  label->setText(text);
  label->setStyleName(styleName);
  return label;
}

Ref<Text> paragraph(const QString& text, const QString& styleName) {
  auto paragraph = make<Text>();
  paragraph->setText(text);
  paragraph->setStyleName(styleName);
  paragraph->setPercentWidth(100);
  paragraph->setMinWidth(0);
  return paragraph;
}

}  // namespace sarvik::Design
