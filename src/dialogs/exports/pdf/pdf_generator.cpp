/*
 * Writes a dashboard as a PDF, with control passing from begin to planPages and then to
 * writePages, which calls itself again through continueAfter until the last page is done. A
 * picture needs its tab to be shown, so writePages may select the tab, wait for it to settle and
 * only then draw it. written_ and hasTurned_ tell a later call where to go on, and turns_ records
 * the selected tabs so that close can put the earlier ones back.
 */
#include "dialogs/exports/pdf/pdf_generator.h"

#include "controls/frames/iframe.h"
#include "core/time_slice.h"
#include "dialogs/exports/pdf/page_layout.h"
#include "dialogs/exports/pdf/pdf_border.h"
#include "dialogs/exports/pdf/report_tables.h"
#include "docking/contracts/idockable_divided_box.h"
#include "docking/effects/dockable_animation_constants.h"
#include "docking/states/dockable_dummy.h"
#include "docking/states/maximu_panel.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "runtime/settings/settings.h"

namespace sarvik {

namespace {

constexpr double timeToSettle = 3 * Frames::interval;

// Depth first through divided boxes; of any other container only the first child counts.
void collectPanels(Node* node, std::vector<Ref<DockablePanel>>& panels) {
  auto* container = dynamic_cast<Container*>(node);
  // This also ends the walk for a null node, as the cast of null gives null.
  if (!container) return;
  if (auto* panel = dynamic_cast<DockablePanel*>(node)) return panels.push_back(panel);
  if (!dynamic_cast<IDockableDividedBox*>(node)) return collectPanels(container->getChildAt(0), panels);
  for (const Ref<Node>& child : container->children().content) collectPanels(child, panels);
}

// Also while they float, or are collapsed.
std::vector<Ref<Node>> tabsOf(const DockablePanel& panel) {
  // When a placeholder stands where the panel is docked, the tabs are in the container it stands
  // for.
  const auto* placeholder = dynamic_cast<DockableDummy*>(panel.getDockContainer());
  const Container* tabs = placeholder ? placeholder->orign() : panel.getDockContainer();
  return tabs ? tabs->children().content : std::vector<Ref<Node>>();
}

}  // namespace

QString reportTitle(Container& canvas) {
  std::vector<Ref<DockablePanel>> panels;
  collectPanels(&canvas, panels);
  if (!canvas.label().isEmpty()) return canvas.label();
  return panels.empty() || panels[0]->title().isEmpty() ? SarvikSettings::sarvikName : panels[0]->title();
}

PDFGenerator::PDFGenerator(Container& targetCanvas, const Ref<PdfSettingsModel>& settings)
    : DashboardExport("Export PDF", targetCanvas),
      settings_(settings),
      title_(reportTitle(targetCanvas)),
      pdf_(settings->size(),
           settings->orientation() == u"Portrait" ? QPageLayout::Portrait : QPageLayout::Landscape, title_) {}

void PDFGenerator::begin() {
  const int before = targetCanvas()->numChildren();
  MaximuPanel::restoreAllOn(*targetCanvas());
  // Fewer children than before mean that a panel was restored and is still being animated. Pages
  // planned or drawn now would catch it halfway, so the export waits for the animation.
  const bool isFadingIn = targetCanvas()->numChildren() < before;
  continueAfter(isFadingIn ? DockableAnimationConstants::restorePanelDuration + timeToSettle : 0, [this] {
    planPages();
    writePages();
  });
}

void PDFGenerator::close() {
  // Keeps this object alive to the end, even if a call below drops the last other reference.
  const Ref<PDFGenerator> kept = this;
  // Last turn first: after going from A to B and from B to C, the stack shows B and then A again.
  while (!turns_.empty()) {
    const Turn turn = turns_.back();
    turns_.pop_back();
    if (turn.to) turn.to->move(turn.placeBefore.x(), turn.placeBefore.y());
    if (auto* tabs = turn.from ? dynamic_cast<ViewStack*>(turn.from->parent()) : nullptr)
      tabs->setSelectedChild(turn.from);
  }
  DashboardExport::close();
}

// --- which pages there are ---

void PDFGenerator::planPages() {
  std::vector<Ref<DockablePanel>> panels;
  if (settings_->orientation() != u"orientSingle") collectPanels(targetCanvas(), panels);
  for (const Ref<DockablePanel>& panel : panels)
    for (const Ref<Node>& child : tabsOf(*panel))
      if (auto* tab = dynamic_cast<Container*>(child.get())) planTab(*tab, *panel);
  // Reached for the single page, where no panels are collected, and also when no tab gave a page.
  if (pages_.empty()) pages_.push_back({.isWhole = true});
}

void PDFGenerator::planTab(Container& tab, const DockablePanel& panel) {
  const Node* widget = tab.getChildAt(0);
  if (!widget || !tab.includeInLayout() || dynamic_cast<const IFrame*>(widget)) return;
  // The title must be settled here, since roomOf depends on it. Tables have one even in a
  // frameless panel.
  Page page{.tab = &tab, .title = tab.label(), .hasTitle = isReportedAsTable(*widget) || !panel.frameless()};
  if (!isReportedAsTable(*widget)) return pages_.push_back(page);

  page.table = reportTableOf(*widget, roomOf(page).width());
  if (!page.table) return;
  // A table without rows still gets one page. If 20 of 50 rows fit under the title and 22 on a
  // page without it, the pages start at rows 0, 20 and 42. endOfPage has to move forward, or this
  // would not end.
  do {
    pages_.push_back(page);
    page.firstRow = page.table->endOfPage(page.firstRow, roomOf(page).height());
    page.hasTitle = false;
  } while (page.firstRow < page.table->rowCount());
}

QRectF PDFGenerator::roomOf(const Page& page) const {
  return page.hasTitle ? PdfBorder::roomInPanel(pdf_.pageSize()) : PdfBorder::roomInBorder(pdf_.pageSize());
}

// --- writing them ---

// Returns whether another tab was shown; some content is made only then.
bool PDFGenerator::turnTo(Container& tab) {
  auto* tabs = dynamic_cast<ViewStack*>(tab.parent());
  if (!tabs || tabs->selectedChild() == &tab) return false;
  // The place is read before the tab is selected, because showing it may move it.
  turns_.push_back({tabs->selectedChild(), &tab, {tab.x(), tab.y()}});
  tabs->setSelectedChild(&tab);
  return true;
}

void PDFGenerator::writePages() {
  const TimeSlice slice(40);
  while (written_ < pages_.size() && stage()) {
    showProgress(QStringLiteral("Page %1 of %2").arg(written_ + 1).arg(pages_.size()),
                 double(written_) / double(pages_.size()));
    const Page& page = pages_[written_];
    // Tables are written from their data and need no turn. The flag is set before turnTo is asked,
    // so the call after the wait finds it true and goes on to write the page instead of turning
    // again.
    if (!page.table && page.tab && !std::exchange(hasTurned_, true) && turnTo(*page.tab))
      return continueAfter(timeToSettle, [this] { writePages(); });
    if (slice.isOver()) return continueAfter(1, [this] { writePages(); });
    writePage(page);
    hasTurned_ = false;
    ++written_;
  }
  if (stage()) save(title_ + ".pdf", pdf_.finish());
}

void PDFGenerator::writePage(const Page& page) {
  pdf_.addPage();
  // Later pages of a table, and the whole canvas on one page, get no background.
  if (!page.isWhole && page.firstRow == 0) PdfBorder::drawRect(pdf_, settings_->backgroundColor());
  if (page.hasTitle)
    PdfBorder::drawPanel(pdf_, page.title, settings_->textColor());
  else
    PdfBorder::drawBorder(pdf_);
  if (page.table)
    page.table->write(pdf_, page.firstRow, roomOf(page));
  else
    writePicture(page);
  if (settings_->showLogo()) PdfBorder::drawLogo(pdf_);
  // written_ still counts the pages before this one, so the first is number 1.
  PdfBorder::drawPageNumber(pdf_, written_ + 1, pages_.size(), settings_->textColor());
}

void PDFGenerator::writePicture(const Page& page) {
  const Ref<Container> content = page.isWhole ? targetCanvas() : page.tab.get();
  if (!content) return;
  QSizeF size = pdf_.pageSize() - QSizeF(80, page.isWhole ? 76 : 100);
  // Panels that share a screen need its room.
  if (page.isWhole && content->width() > size.width()) size *= content->width() / size.width();
  // It has to be a named variable: the old size returns when it is destroyed, which must be after
  // the drawing.
  const LaidOutForPage laidOut(*content, size);
  pdf_.addComponent(*content, roomOf(page));
}

}  // namespace sarvik
