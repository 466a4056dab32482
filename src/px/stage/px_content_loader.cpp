/*
 * Asks the API of the context's host for a graphic's document and hands its bare text to the
 * completion.
 */
#include "px/stage/px_content_loader.h"

#include "live/contracts/api.h"

namespace sarvik {

void DefaultPxContentLoader::loadPxContent(const IPxContext& context, const QString& ord,
                                           Completion completion) {
  auto reply = [completion = std::move(completion)](const FileContent& content, const QString&,
                                                    const QString&) { completion(content.text); };
  // "file:^a.px" becomes "file:^a.px|view:Graphic"; an ord that has the view stays as it is.
  SarvikAPI::getInstance(context.host())
      ->getNodeDocumentFromOrd(std::move(reply), ord.contains(view) ? ord : ord + view);
}

}  // namespace sarvik
