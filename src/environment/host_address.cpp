#include "environment/host_address.h"

#include "live/contracts/api.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

QString hostAddress(const QString& host, const QString& path) {
  const bool isSecure = URLUtil::isHttpsURL(SarvikAPI::getInstance(host)->getResourceUrl("file:!"));
  return (isSecure ? "https://" : "http://") + host + path;
}

}  // namespace sarvik
