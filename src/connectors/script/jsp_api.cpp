#include "connectors/script/jsp_api.h"

#include "connectors/respond.h"
#include "connectors/script/template_user.h"
#include "live/nodes/user.h"

namespace sarvik {

static Ref<ObservableList> webProfiles() {
  static constexpr std::pair<const char*, const char*> profiles[] = {
      {"Example Basic Profile", "example:BasicProfile"},
      {"Example Default Profile", "example:DefaultProfile"},
      {"Example Handheld Profile", "example:HandheldProfile"},
      {"Basic Hx Profile", "hx:BasicHxProfile"},
      {"Default Hx Profile", "hx:DefaultHxProfile"},
      {"Handheld Hx Profile", "hx:HandheldHxProfile"},
      {"Example Touch Profile", "example:TouchProfile"},
      {"Basic Wb Web Profile", "workbench:BasicWbWebProfile"},
      {"Default Wb Web Profile", "workbench:DefaultWbWebProfile"},
      {"Handheld Wb Web Profile", "workbench:HandheldWbWebProfile"},
      {"Simple Admin Wb Web Profile", "workbench:SimpleAdminWbWebProfile"}};
  auto list = make<ObservableList>();
  for (const auto& [label, id] : profiles) list->addItem(Record::of({{"label"_n, label}, {"data"_n, id}}));
  return list;
}

void JspSarvikApi::getUser(UserReply reply, const QString& login) {
  const Ref<Xml> record = templateUser(QStringLiteral("su"));
  setChildText(*record, "fullName", "Super User");
  setChildText(*record, "showAllPwm", "false");
  record->addText("superUser", "true");
  addUserRoots(*record, {"file:!kvml/", "file:!usr/", "file:!modules/", "file:!packs/", "file:!core/"});
  auto user = make<SarvikUser>(*record);
  user->setHost(destination());
  if (login.isEmpty()) user->setWebProfileList(webProfiles());
  respond(reply, user);
}

QString JspSarvikApi::getViewerUrl(const QString& fileOrd, const QString&) const {
  if (fileOrd.isEmpty()) return "";
  return hostUrl() + QStringLiteral("/view.jsp?kvml=") + escapePath(pathOf(fixPath(fileOrd)));
}

}  // namespace sarvik
