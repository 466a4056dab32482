/*
 * Answers requests for dashboards with the stored markup, and batched method calls with a fixed
 * reading.
 */
#include "fuzz/closed_rig.h"

#include "platform/compression.h"

namespace sarvik::fuzz {

HttpResponse ClosedRig::answer(const HttpRequest& request) const {
  if (request.address.contains(u".kvml")) return FakeHttp::text(dashboard);
  static const QRegularExpression identifier("uid=\"[^\"]+\"");
  QString answers;
  // The whole match, such as uid="7", is copied into its response, so replies pair up with calls.
  // A body without any gets a 404.
  for (const auto& call : identifier.globalMatch(QString::fromUtf8(decompress(request.body))))
    answers += "<MethodResponse " + call.captured() + "><value status=\"ok\">21.5</value></MethodResponse>";
  if (answers.isEmpty()) return FakeHttp::text("", 404);
  return FakeHttp::text("<SarvikResponse>" + answers + "</SarvikResponse>");
}

}  // namespace sarvik::fuzz
