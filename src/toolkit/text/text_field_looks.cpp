/*
 * Edits the looks of a rich text by spreading its runs into one look per character, changing that
 * list and handing it to takeLooks, which rebuilds the runs and the markup from it. A look chosen
 * without a selection waits in typingLook_, together with its position, until takeLooks drops it.
 */
#include "toolkit/text/text_field.h"

// A text field with rich text, whose characters keep their looks while it is edited.
namespace sarvik {

MarkedText TextField::readOwnMarkup() const {
  return isRich_ ? readRichText(markup_, format_) : readMarkup(markup_, format_);
}

TextLook TextField::lookAt(int position) const {
  for (const TextRun& run : runs_)
    if (position >= run.start && position < run.start + run.length) return {run.format, run.link};
  return {format_, {}};
}

TextLook TextField::lookAtSelection() const {
  const int begin = selectionBegin();
  if (begin != selectionEnd()) return lookAt(begin);
  if (typingLook_ && typingAt_ == begin) return *typingLook_;
  // Typed text continues the look before it, but at the start of a paragraph it takes the look
  // after it. After a line feed that ends the text nothing follows, so the feed's own look counts.
  const bool beginsParagraph = begin == 0 || (text_[begin - 1] == u'\n' && begin < length());
  return lookAt(beginsParagraph ? begin : begin - 1);
}

void TextField::changeLooks(int begin, int end, const std::function<void(TextLook&)>& change) {
  begin = std::clamp(begin, 0, length());
  end = std::clamp(end, begin, length());
  isMarked_ = true;
  if (begin == end) {
    TextLook look = lookAtSelection();
    change(look);
    typingLook_ = std::make_unique<TextLook>(look);
    typingAt_ = begin;
    return;
  }
  std::vector<TextLook> looks = looksOf(runs_, length(), format_);
  std::for_each(looks.begin() + begin, looks.begin() + end, change);
  const QString old = markup_;
  takeLooks(looks);
  contentChanged();
  announce("htmlText"_n, old, markup_);
}

void TextField::replaceKeepingLooks(int begin, int end, const QString& text) {
  const bool isAtSelection = begin == selectionBegin() && end == selectionEnd();
  // Must be read before the runs change and typingLook_ is dropped. In an empty text this asks for
  // position -1, which no run holds, and gets format_.
  const TextLook look = isAtSelection ? lookAtSelection() : lookAt(std::min(begin, length() - 1));
  std::vector<TextLook> looks = looksOf(runs_, length(), format_);
  looks.insert(looks.erase(looks.begin() + begin, looks.begin() + end), text.size(), look);
  text_.replace(begin, end - begin, text);
  takeLooks(looks);
}

void TextField::takeLooks(const std::vector<TextLook>& looks) {
  runs_ = runsOf(looks, format_);
  markup_ = writeRichText(text_, looks, format_);
  typingLook_ = nullptr;
  followLinks();
}

}  // namespace sarvik
