/*
 * Lays out the gallery as a menu beside an area with title, subtitle and the current page. The
 * constructor builds the menu first, then the area, and ends by showing the first page. A click in
 * the menu and a search by title both end in the same method, which marks the button and fills the
 * page anew. Buttons and pages are matched by their position alone.
 */
#include "gallery.h"

#include "toolkit/controls/buttons/link_button.h"

namespace sarvik::gallery {

namespace {

constexpr uint32_t ground = 0xF1F4F5, menuGround = 0x26343D, menuText = 0xDCE5E9;

void setStyles(Component& component, std::initializer_list<std::pair<Name, Value>> styles) {
  for (const auto& [name, value] : styles) component.setStyle(name, value);
}

}  // namespace

Gallery::Gallery() {
  setPercentWidth(100);
  setPercentHeight(100);
  setStyles(*this, {{"horizontalGap"_n, 0}, {"backgroundColor"_n, ground}, {"fontSize"_n, 13}});
  // Comes first so that the menu is the first child, and so that the buttons exist when a page is
  // shown below.
  makeMenu();

  VBox* area = add(make<VBox>());
  area->setPercentWidth(100);
  area->setPercentHeight(100);
  setStyles(*area, {{"verticalGap"_n, 0}});
  VBox* header = area->add(make<VBox>());
  setStyles(*header,
            {{"paddingLeft"_n, 30}, {"paddingTop"_n, 22}, {"paddingBottom"_n, 12}, {"verticalGap"_n, 2}});
  title_ = header->add(make<Label>());
  setStyles(*title_, {{"fontSize"_n, 24}, {"fontWeight"_n, "bold"}});
  subtitle_ = header->add(make<Label>());
  setStyles(*subtitle_, {{"color"_n, 0x6A7880}});
  page_ = area->add(make<VBox>());
  page_->setPercentWidth(100);
  page_->setPercentHeight(100);
  setStyles(*page_, {{"paddingLeft"_n, 32},
                     {"paddingRight"_n, 32},
                     {"paddingTop"_n, 8},
                     {"paddingBottom"_n, 32},
                     {"verticalGap"_n, 16}});
  // Must stay last, as it uses both labels, the page box and the buttons. It also needs at least
  // one page to exist.
  show(*Page::all().front());
}

void Gallery::makeMenu() {
  VBox* menu = add(make<VBox>());
  menu->setWidth(220);
  menu->setPercentHeight(100);
  setStyles(*menu, {{"backgroundColor"_n, menuGround},
                    {"paddingLeft"_n, 12},
                    {"paddingRight"_n, 12},
                    {"paddingTop"_n, 24},
                    {"verticalGap"_n, 4},
                    {"color"_n, menuText},
                    {"textRollOverColor"_n, 0xFFFFFF},
                    {"textSelectedColor"_n, 0xFFFFFF}});
  Label* name = menu->add(make<Label>());
  name->setText(QStringLiteral("Sarvik toolkit"));
  setStyles(*name, {{"fontSize"_n, 17},
                    {"fontWeight"_n, "bold"},
                    {"paddingLeft"_n, 12},
                    {"paddingBottom"_n, 16},
                    {"color"_n, 0xFFFFFF}});
  for (const Page* page : Page::all()) {
    LinkButton* button = menu->add(make<LinkButton>());
    button->setLabel(page->title);
    button->setPercentWidth(100);
    button->setHeight(44);
    setStyles(*button, {{"textAlign"_n, "left"}, {"paddingLeft"_n, 12}, {"fontSize"_n, 14}});
    // Keeps a pointer to the page, which has to outlive the gallery. The pages are constants at
    // namespace scope, so they do.
    button->addEventListener("click"_n, Listener(this, [this, page](Event&) { show(*page); }));
    buttons_.push_back(button);
  }
}

// Ignores case, so "long lists" opens "Long lists". Without a match it returns false and leaves
// the current page as it is.
bool Gallery::show(const QString& title) {
  for (const Page* page : Page::all())
    if (page->title.compare(title, Qt::CaseInsensitive) == 0) {
      show(*page);
      return true;
    }
  return false;
}

void Gallery::show(const Page& page) {
  const std::vector<const Page*> pages = Page::all();
  // Relies on Page::all() giving the same order as when the menu was made. Pages are compared by
  // address, so a copy of a page would leave every button unselected.
  for (size_t i = 0; i < pages.size(); ++i) buttons_[i]->setSelected(pages[i] == &page);
  title_->setText(page.title);
  subtitle_->setText(page.subtitle);
  // Fill functions only add, so the old content has to go first or pages would pile up. The scroll
  // position is reset too, or a page could open halfway down. Whatever a user changed on a page is
  // lost when it is shown again.
  page_->removeAllChildren();
  page_->setVerticalScrollPosition(0);
  page.fill(*page_);
}

}  // namespace sarvik::gallery
