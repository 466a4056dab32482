/*
 * Takes host, ord and view out of the page's address or out of a launch address. Both ways
 * unescape the text, cut off the query and leave the split into ord and view to
 * decodeSarvikParameters(). Only load() marks the arguments as set.
 */
#include "viewer/arguments/arguments.h"

#include "core/class_builder.h"
#include "live/contracts/base_address.h"
#include "platform/addresses.h"
#include "platform/page_bridge.h"
#include "viewer/arguments/view_address.h"

namespace sarvik {

KV_REGISTER(SarvikArguments, Object, "");
KV_REGISTER(SarvikInvokerArguments, SarvikArguments, "");

static QString askPage(const QString& function, const Arguments& arguments = {}) {
  return unescapeAddress(fromValue<QString>(PageBridge::instance().call(function, arguments)));
}

void SarvikArguments::load() {
  const QString address = askPage("window.location.href.toString");
  // The part after "#" wins over the one after "?"; substring(1) drops the sign itself.
  const QString query = askPage(
      address.contains(u'#') ? "window.location.hash.substring" : "window.location.search.substring", {1});
  const ViewAddress view = decodeSarvikParameters(query).value_or(ViewAddress());
  setHost(address.section("//", 1).section(u'/', 0, 0));
  setOrd(view.ord);
  setSarvikView(view.sarvikView);
  if (!host().isEmpty() && !ord().isEmpty() && !sarvikView().isEmpty()) setArgumentsSet(true);
}

QString SarvikArguments::stageOrd() const {
  const QString view = sarvikView().section(u'&', 0, 0);
  // "station:|slot:/AHU1" with the view "Main&a=1" becomes "station:|slot:/AHU1|kvml:Main".
  return view.isEmpty() ? ord() : ord() + "|kvml:" + view;
}

bool SarvikInvokerArguments::isLaunchAddress(const QString& text) {
  return text.startsWith(u"orvalt://") &&
         requestUrl(hostBaseAddress(getServerNameWithPort(unescapeAddress(text)))).isValid();
}

QString SarvikInvokerArguments::getServerNameWithPort(const QString& address) {
  // Just behind the "//" of the scheme.
  const qsizetype start = address.indexOf(u'/') + 2;
  const QString host = address.section(u'=', 0, 0).section(u'?', 0, 0).mid(start);
  const qsizetype lastSlash = host.lastIndexOf(u'/');
  return lastSlash < host.size() - withoutScheme(host).size() ? host : host.left(lastSlash);
}

void SarvikInvokerArguments::decodeInvokerParam(const QString& address) {
  const QString text = unescapeAddress(address);
  // With neither sign indexOf() gives -1, and the whole text is the query.
  const QString query = text.mid((text.contains(u'#') ? text.indexOf(u'#') : text.indexOf(u'?')) + 1);
  const QString marked = withFirstAsViewMarker(withFirstAsViewMarker(query, u"|sarvikview:"), u"?kvml=");
  ViewAddress view;
  if (const auto found = decodeSarvikParameters(marked))
    view = *found;
  else if (query.startsWith(u"kvml="))
    view.ord = "file:!" + query.section(u'=', 1);
  // "kvml=kvml/overview.kvml" names a file and no view: the ord becomes "file:!kvml/overview.kvml"
  // and the view stays null.
  setHost(getServerNameWithPort(text));
  setOrd(view.ord);
  setSarvikView(view.sarvikView);
}

}  // namespace sarvik
