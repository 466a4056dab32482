/*
 * Finds each object element in the markup, parses it as XML, sets the window mode of a movie to
 * transparent and writes the element back as HTML. The base class drives the search through the
 * two index methods and hands over one segment at a time.
 */
#include "controls/pages/object_and_embed_tag_rewriter.h"

#include "core/error.h"
#include "core/xml.h"

namespace sarvik {

// Reuses a "wmode" parameter in whatever case its value is written; otherwise a new one becomes
// the first child.
static Xml& windowModeOf(Xml& object) {
  for (Xml* parameter : object.elements("param"))
    if (parameter->attribute("name").toLower() == u"wmode") return *parameter;
  const auto parameter = make<Xml>("param");
  parameter->setAttribute("name", "wmode");
  object.insert(0, parameter);
  return *parameter;
}

// Browsers do not take "<object/>" for a closed element.
static QString asHtml(const Xml& node) {
  if (!node.isElement()) return node.content().toHtmlEscaped();
  QString html = u'<' + node.name();
  for (const Xml::Attribute& attribute : node.attributes())
    html += u' ' + attribute.name + u"=\""_qs + attribute.value.toHtmlEscaped() + u'"';
  html += u'>';
  for (const Ref<Xml>& child : node.nodes()) html += asHtml(*child);
  return html + u"</"_qs + node.name() + u'>';
}

qsizetype ObjectAndEmbedTagRewriter::getSegmentStartIndex(qsizetype from, const QString& markup) const {
  return markup.indexOf(u"<"_qs + TAG_OBJECT, from, Qt::CaseInsensitive);
}

qsizetype ObjectAndEmbedTagRewriter::getSegmentEndIndex(qsizetype start, const QString& markup) const {
  const QString closing = u"</%1>"_qs.arg(TAG_OBJECT);
  const qsizetype end = markup.indexOf(closing, start, Qt::CaseInsensitive);
  if (end < 0) throw Error(u"No matching %1 tag has been found"_qs.arg(closing));
  // The closing tag has 9 characters, so one found at 120 ends the segment at 129.
  return end + closing.size();
}

QString ObjectAndEmbedTagRewriter::rewriteSegment(const QString& segment) const {
  const Ref<Xml> object = Xml::parse(segment);
  const std::vector<Xml*> embedded = object->elements("embed");
  if (embedded.size() > 1) throw Error("An object embeds one movie at most.");
  if (!embedded.empty()) embedded.front()->setAttribute("wmode", "transparent");
  // An embed is enough to count as a movie; without one the object's own type decides. Other
  // objects keep their parameters.
  if (!embedded.empty() || object->attribute("type") == u"application/x-shockwave-flash")
    windowModeOf(*object).setAttribute("value", "transparent");
  return asHtml(*object);
}

}  // namespace sarvik
