#include "connectors/script/template_user.h"

namespace sarvik {

static const QString markup = QStringLiteral(R"(
<user>
  <login/>
  <fullName/>
  <enabled>true</enabled>
  <expiration/>
  <lockOut readonly="true">false</lockOut>
  <language/>
  <email/>
  <password/>
  <facets/>
  <navFile/>
  <group/>
  <networkUser>false</networkUser>
  <version readonly="true">SarvikDev:1279658552031</version>
  <autoLogoffEnabled>true</autoLogoffEnabled>
  <autoLogoffPeriod>900000</autoLogoffPeriod>
  <webProfile display="Default Wb Web Profile">workbench:DefaultWbWebProfile</webProfile>
  <editNavigation>true</editNavigation>
  <manageUsers>true</manageUsers>
  <editDashboard>true</editDashboard>
  <saveDashboard>true</saveDashboard>
  <deleteDashboard>true</deleteDashboard>
  <uploadDocuments>true</uploadDocuments>
  <savePath>file:!kvml/</savePath>
  <playKiosk>false</playKiosk>
  <kioskDelay>49</kioskDelay>
  <eulaAccepted>true</eulaAccepted>
  <checkForUpdates>true</checkForUpdates>
  <alarmFilter/>
  <showAllPwm>true</showAllPwm>
  <pwmFiles><pwm/>;</pwmFiles>
  <designMode>false</designMode>
  <userRoots/>
  <defaultPwmPath/>
</user>)");

TemplateUserSettings& TemplateUserSettings::instance() {
  static auto& settings = *new TemplateUserSettings;
  return settings;
}

Ref<Xml> templateUser(const QString& login) {
  const Ref<Xml> user = Xml::parse(markup);
  setChildText(*user, "login", login);
  setChildText(*user, "fullName", login);
  setChildText(*user, "password", TemplateUserSettings::instance().password);
  setChildText(*user, "navFile",
               login == QLatin1String("demo") ? QStringLiteral("file:!kvml/demo.nav")
                                              : QStringLiteral("file:!usr/%1/default.nav").arg(login));
  return user;
}

void setChildText(Xml& user, const QString& name, const QString& text) {
  user.first(name)->setText(text);
}

void addUserRoots(Xml& user, const QStringList& ords) {
  for (const QString& ord : ords) user.first("userRoots")->addText("nodeId", ord);
}

}  // namespace sarvik
