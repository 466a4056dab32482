/*
 * Turns a user's feedback into either a form post or a zip archive. Both ways build their plain
 * text from the same sender, version and capability lines, and both pass the dashboard through
 * markupAsSent, which masks passwords before the markup becomes bytes. Settings, document list and
 * device facts are read when the report is converted, not when it was filled in.
 */
#include "viewer/feedback/feedback_report.h"

#include <QRegularExpression>

#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "platform/archive.h"
#include "platform/page_bridge.h"
#include "platform/system.h"
#include "runtime/settings/settings.h"
#include "viewer/hosts/api_initializer_manager.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {

namespace {

// Those of attributes, of elements, of dynamic properties, of addresses and of their parameters.
QString withoutPasswords(QString text) {
  // "auth" is the token that a frame or an included document logs in with: name and password, encoded.
  const QString name = R"((?:[\w:.-]*(?:(?<!displayAs)password|passwd|pwd)|(?:[\w-]+:)?auth))";
  // In each pattern, capture 1 is the part that stays, up to where the secret begins, and the
  // replacement puts three asterisks behind it: "://ann:pw1@plant" becomes "://ann:***@plant". A
  // new pattern has to keep that grouping. The lookbehind in the name spares displayAsPassword,
  // which is a flag and holds no secret.
  for (const QString& pattern :
       {R"(((?<=\s))" + name + R"(\s*=\s*")[^"]*)", R"(((?<=\s))" + name + R"(\s*=\s*')[^']*)",
        "(<" + name + R"((?:\s[^>]*)?(?<!/)>)(?:<!\[CDATA\[.*?\]\]>|[^<])*)",
        R"((\sname=")" + name + R"("[^<>]*?\svalue=")[^"]*)", "([?&;]" + name + R"(=)[^&;"'<\s]*)",
        QString(R"((://[^/:@\s"'<]+:)[^/@\s"'<]+(?=@))")})
    text.replace(QRegularExpression(pattern, QRegularExpression::CaseInsensitiveOption), "\\1***");
  return text;
}

// Text that does not parse is sent as it was given, but it is masked all the same.
QByteArray markupAsSent(const QString& markup) {
  const Ref<Xml> parsed = Xml::tryParse(markup);
  return withoutPasswords(parsed ? parsed->toMarkup(true) : markup).toUtf8();
}

QString getCapabilitiesString() {
  QString text = "\n\n<b>User Documents:</b>\nhost: " + UserManager::instance().host() + u'\n';
  // Without a navigator the section names just the host.
  if (const auto& navigator = NavigationManagerAdapter::instance().sarvikDocumentNavigator())
    text += navigator->getDocumentsList().join(u'\n');
  PageBridge& page = PageBridge::instance();
  text += "\n\n<b>Client Capabilities:</b>\nBrowser: " +
          (page.available() ? page.evaluate("navigator.userAgent").toText() : "Mobile or desktop version");
  for (const System::Fact& fact : System::instance().facts())
    text += u'\n' + fact.name + ": " + fact.value.toText();
  return text;
}

QString senderLines(const FeedbackReport& report) {
  return SarvikSettings::sarvikName + " feedback from " + report.name + "\nmailto: " + report.email + "\n\n";
}

QString commentAndVersionLines(const FeedbackReport& report) {
  return report.comments + "\n\n" + SarvikSettings::sarvikName + " Version: " + SarvikSettings::version +
         "\nRevision " + OrvaltViewerMobile::svnRevision + "\nBase mxml: " + SarvikSettings::sarvikMXML +
         u'\n';
}

}  // namespace

// An empty snapshot still gives an "image" field, with an empty value. The type has no field of
// its own but is appended to the subject: "Slow chart" of type "bug" goes out as "Slow
// chart{{ticket_type:bug}}".
HttpRequest FeedbackReport::toPost() const {
  const QString text = senderLines(*this) + commentAndVersionLines(*this) +
                       "Default API: " + ApiInitializerManager::defaultApiType + u'\n' +
                       getCapabilitiesString();
  return {.address = SarvikSettings::feedbackServer + "/license/orvaltFeedback.php4",
          .method = HttpRequest::Method::Post,
          .form = {{"image", snapshot.toBase64()},
                   {"xml", markupAsSent(markup).toBase64()},
                   {"email", email},
                   {"kvName", SarvikSettings::sarvikName},
                   {"commentsText", text},
                   {"name", subject + "{{ticket_type:" + type + "}}"}}};
}

// Subject and type are lines of content.txt here, and the default API is not named.
QByteArray FeedbackReport::toArchive() const {
  const QString text = senderLines(*this) + "Subject: " + subject + "\nType: " + type + "\n\n" +
                       commentAndVersionLines(*this) + getCapabilitiesString();
  std::vector<ArchiveEntry> entries = {{"main.kvml", markupAsSent(markup)}, {"content.txt", text.toUtf8()}};
  if (!snapshot.isEmpty()) entries.push_back({"image.jpg", snapshot});
  return makeZip(entries);
}

}  // namespace sarvik
