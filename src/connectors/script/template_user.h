#pragma once

#include <QStringList>

#include "core/xml.h"

namespace sarvik {

// Settings of an installation.
struct TemplateUserSettings {
  QString password = QStringLiteral("wq7351");  // what every record carries
  QString publicFolderLogin;                    // beside "kvAdmin", who also gets the public folder

  static TemplateUserSettings& instance();
};

// The `user` element from which connectors without a user administration make everybody's record.
Ref<Xml> templateUser(const QString& login);
void setChildText(Xml& user, const QString& name, const QString& text);
void addUserRoots(Xml& user, const QStringList& ords);

}  // namespace sarvik
