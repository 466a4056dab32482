#pragma once

#include "connectors/script/file_service_api.h"

namespace sarvik {

// A host that serves its files without a login. Everybody is its one super user.
class JspSarvikApi : public FileServiceApi {
 public:
  explicit JspSarvikApi(const QString& host) : FileServiceApi(host, false) {}

  void getUser(UserReply reply, const QString& login = "") override;
  QString getViewerUrl(const QString& fileOrd, const QString& navOrd) const override;

 protected:
  QString fileScript() const override { return hostUrl() + QStringLiteral("/file.jsp"); }
};

}  // namespace sarvik
