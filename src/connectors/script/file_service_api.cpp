#include "connectors/script/file_service_api.h"

#include "connectors/notices.h"
#include "connectors/respond.h"
#include "core/frames.h"
#include "core/numbers.h"
#include "live/contracts/base_address.h"
#include "live/definitions/element_texts.h"
#include "live/nodes/document_tree_node.h"
#include "live/ords/ord.h"
#include "platform/addresses.h"
#include "runtime/texts/string_util.h"

namespace sarvik {

namespace {

const QString fileRoot = QStringLiteral("file:!");

QString withParameters(QString address, const Record& parameters) {
  for (const auto& [name, value] : parameters.members())
    address +=
        (address.indexOf(u'?') > 0 ? u'&' : u'?') + name.text() + u'=' + escapeComponent(value.toText());
  return address;
}

// As people read it; null when the host holds every byte.
QString faultOfUpload(const HttpResponse& response, const QString& ord, qsizetype size) {
  const QString reply = response.isSuccess() ? response.text() : response.errorText;
  const double stored = textToNumber(reply);
  if (response.isSuccess() && (reply.isEmpty() || stored >= double(size))) return {};
  if (response.isSuccess() && stored > -1)
    return QStringLiteral("The size of the last uploading/saving opration is smaller than expected ( ") +
           numberToText(stored) + QStringLiteral(" / ") + QString::number(size) +
           QStringLiteral(" bytes ).\n") + ord;
  return QStringLiteral("Failed to upload the file:") + ord + QStringLiteral("\nError:") + reply;
}

// "report.txt", else "report_1.txt" and so on.
QString freeName(const QString& ord, const ObservableList& taken) {
  auto isTaken = [&](const QString& candidate) {
    return std::ranges::any_of(taken.source()->items(),
                               [name = candidate.section(u'/', -1)](const Value& node) {
                                 return node.as<SarvikTreeNode>()->displayName() == name;
                               });
  };
  const qsizetype point = ord.lastIndexOf(u'.');
  const qsizetype end = point > ord.lastIndexOf(u'/') ? point : ord.size();
  QString candidate = ord;
  for (int i = 1; isTaken(candidate); ++i)
    candidate = ord.left(end) + u'_' + QString::number(i) + ord.mid(end);
  return candidate;
}

}  // namespace

FileServiceApi::FileServiceApi(const QString& host, bool secure)
    : WebConnector(host), hostUrl_(hostBaseAddress(secure ? QStringLiteral("https://") + host : host)) {}

// --- ords and addresses ---

QString FileServiceApi::fixPath(const QString& ord) const {
  static const std::pair<QString, QString> folders[] = {{"module://", "file:!modules/"},
                                                        {"file:!sarvik/", "sarvikHome:"},
                                                        {"sarvikHome:Packs/", "file:!packs/"},
                                                        {"sarvikHome:icons/", "file:!packs/"}};
  QString fixed = withoutStation(ord);
  for (const auto& [folder, target] : folders)
    if (fixed.startsWith(folder)) fixed.replace(0, folder.size(), target);
  return fixed;
}

QString FileServiceApi::pathOf(const QString& ord) {
  return ord.startsWith(fileRoot) ? ord.mid(fileRoot.size()) : ord;
}

QString FileServiceApi::escapePath(const QString& path) {
  return escapeComponent(path).replace(QStringLiteral("%2F"), QStringLiteral("/"));
}

QString FileServiceApi::fileAddress(const QString& path) const {
  return hostUrl_ + u'/' + path;
}

QString FileServiceApi::getResourceUrl(const QString& ord, Record* parameters) const {
  if (ord.isEmpty()) return "";
  const QString fixed = fixPath(ord);
  const QString address = fixed.startsWith(fileRoot) ? fileAddress(pathOf(fixed)) : fixed;
  if (!address.startsWith(QLatin1String("http"))) return hostUrl_ + QStringLiteral("/ext/orvalt/null");
  return parameters ? withParameters(address, *parameters) : address;
}

QString FileServiceApi::getResourceOrd(const QString& url, const QString&) const {
  return StringUtil::replaceFirst(url, QString(hostUrl_ + u'/'), fileRoot);
}

QString FileServiceApi::getUserDir(const QString& login) const {
  return QStringLiteral("file:!usr/%1/").arg(login);
}

QString FileServiceApi::getKvmlDir(const QString&) const {
  return QStringLiteral("file:!kvml/");
}

// --- documents ---

void FileServiceApi::getNavFile(TextReply reply, const QString& ord) {
  getNodeDocumentFromOrd([reply = std::move(reply)](const FileContent& content, const QString&,
                                                    const QString&) { respond(reply, content.text); },
                         ord);
}

void FileServiceApi::getNodeDocumentFromOrd(DocumentReply reply, const QString& ord, bool) {
  if (ord.isEmpty()) return respond(reply, FileContent(), QString(), QString());
  const bool asBytes = isReadAsBytes(ord);
  QString address = getResourceUrl(ord);
  const bool byScript = address.startsWith(fileScript());
  if (!byScript && !ord.startsWith(QLatin1String("http"))) address = escapeAddress(address);
  if (!byScript && !asBytes)
    address += (address.contains(u'?') ? QStringLiteral("&rand=") : QStringLiteral("?")) + randomFraction();
  send({.address = address}, [reply = std::move(reply), asBytes](const HttpResponse& response) {
    FileContent content = outcomeOf(response);
    if (response.isSuccess() && asBytes) content.bytes = response.body;
    if (response.isSuccess() && !asBytes) content.text = response.text();
    respond(reply, content, QString(), QString());
  });
}

// --- folders ---

Ref<SarvikTreeNode> FileServiceApi::createNode(const QString& ord) const {
  const bool isFolder = ord.endsWith(u'/');
  const Ref<SarvikTreeNode> node = createNode2(ord, isFolder);
  node->setDisplayName((isFolder ? ord.chopped(1) : ord).section(u'/', -1).remove(fileRoot));
  return node;
}

Ref<SarvikTreeNode> FileServiceApi::createNode2(const QString& ord, bool isFolder) const {
  const Ref<SarvikTreeNode> node = isFolder ? make<SarvikTreeNode>() : make<SarvikDocumentTreeNode>();
  if (isFolder)
    node->setHasNavChildren(true);
  else
    node->setType(QStringLiteral("file"));
  node->setHost(destination());
  node->setNavOrd(ord);
  node->setDisplayName(ord.section(u'/', -1));
  return node;
}

void FileServiceApi::getNode(NodeReply reply, const QString& nodeOrd) {
  if (nodeOrd.isEmpty() || !reply) return;
  callLater(this, [this, reply = std::move(reply), nodeOrd] {
    const Ref<SarvikTreeNode> node = createNode(nodeOrd);
    node->setNodeIcon(QStringLiteral("file:!packs/icons/f/folder-horizontal.png"));
    reply(node);
  });
}

void FileServiceApi::getDocumentTree(ListReply reply, const Value& parent, const QString&, const QString&,
                                     const QString&, const QString& fileFilter, bool, bool) {
  auto* node = parent.as<SarvikTreeNode>();
  const QString ord = node ? node->simpleOrd() : fromValue<QString>(parent);
  if (ord.isEmpty()) return;
  listFolder(
      [reply = std::move(reply)](const Ref<ObservableList>& nodes) {
        respond(reply, nodes ? nodes : make<ObservableList>());
      },
      ord, node, fileFilter);
}

void FileServiceApi::listFolder(ListReply reply, QString ord, SarvikTreeNode* parent, const QString& filter) {
  if (!ord.endsWith(u'/')) ord += u'/';
  QString address = operation(QStringLiteral("list"), ord);
  if (!filter.isEmpty() && filter != QLatin1String("*"))
    address += QStringLiteral("&filters=") + escapeComponent(filter);
  send({.address = address + QStringLiteral("&rand=") + randomFraction()},
       [this, reply = std::move(reply), ord, node = WeakRef(parent)](const HttpResponse& response) {
         reply(response.isSuccess() ? readListing(response.text(), ord, node) : nullptr);
       });
}

// Scripts write their lists in one of two forms.
Ref<ObservableList> FileServiceApi::readListing(const QString& markup, const QString& folder,
                                                SarvikTreeNode* parent) const {
  const Ref<Xml> root = Xml::tryParse(markup);
  if (!root) return nullptr;
  auto nodes = make<ObservableList>();
  auto add = [&](const Ref<SarvikTreeNode>& node, QString icon) {
    if (icon.startsWith(u'/')) icon.remove(0, 1);
    node->setNodeIcon(fileRoot + icon);
    node->setParentNode(parent);
    nodes->addItem(node);
  };
  for (const Xml* list : root->elements("ul"))
    for (const Xml* entry : list->elements("li")) {
      const Xml* image = entry->first("img");
      add(createNode(folder + childText(*entry, "a")), image ? attributeText(*image, "src") : "");
    }
  for (const char* kind : {"folder", "file"})
    for (const Xml* entry : root->descendants(kind))
      add(createNode2(folder + textOf(*entry).section(u'/', -1), kind == QLatin1String("folder")),
          attributeText(*entry, "icon"));
  return nodes;
}

// --- changes ---

QString FileServiceApi::operation(const QString& name, const QString& ord) const {
  return QStringLiteral("%1?op=%2&path=").arg(fileScript(), name) + escapePath(pathOf(fixPath(ord)));
}

void FileServiceApi::copyFile(Success reply, const QString& ord, const QString& target) {
  operate(std::move(reply), operation(QStringLiteral("copy"), ord) + QStringLiteral("&dest=") +
                                escapePath(pathOf(fixPath(target))));
}

void FileServiceApi::moveFile(Success reply, const QString& ord, const QString& target) {
  operate(std::move(reply), operation(QStringLiteral("move"), ord) + QStringLiteral("&dest=") +
                                escapePath(pathOf(fixPath(target))));
}

void FileServiceApi::renameFile(Success reply, const QString& ord, const QString& name) {
  operate(std::move(reply),
          operation(QStringLiteral("rename"), ord) + QStringLiteral("&name=") + escapePath(name));
}

void FileServiceApi::deleteFile(Success reply, const QString& ord) {
  operate(std::move(reply), operation(QStringLiteral("delete"), ord));
}

void FileServiceApi::makeDir(Success reply, const QString& ord) {
  operate(std::move(reply), operation(QStringLiteral("mkdir"), ord));
}

void FileServiceApi::uploadFile(TextReply reply, const QString& ord, const QByteArray& data, Done failed,
                                bool overwrite, bool) {
  const QString target = fixPath(ord);
  if (!overwrite) return uploadUnderFreeName(std::move(reply), target, data, std::move(failed));
  const HttpRequest request{.address = operation(QStringLiteral("upload"), target),
                            .method = HttpRequest::Method::Post,
                            .body = data,
                            .contentType = QStringLiteral("application/octet-stream"),
                            .purpose = HttpRequest::Purpose::Command};
  send(request, [reply = std::move(reply), failed = std::move(failed), target,
                 size = data.size()](const HttpResponse& response) {
    const QString fault = faultOfUpload(response, target, size);
    if (fault.isNull()) return respond(reply, response.text());
    const bool isHeard = reply || failed;
    if (response.isSuccess() || !isHeard)
      Notices::instance().notify(fault, QStringLiteral("Uploading Error"), Notices::Kind::Save, 30'000);
    if (failed)
      failed();
    else
      respond(reply, QString());
  });
}

void FileServiceApi::uploadUnderFreeName(TextReply reply, const QString& ord, const QByteArray& data,
                                         Done failed) {
  auto upload = [=, this](const Ref<ObservableList>& taken) {
    if (taken) return uploadFile(reply, freeName(ord, *taken), data, failed);
    if (failed)
      failed();
    else
      respond(reply, QString());
  };
  listFolder(upload, ord.left(ord.lastIndexOf(u'/') + 1), nullptr);
}

// --- what is not served ---

void FileServiceApi::getDataDefinitionXML(ElementReply reply, SarvikDataDefinition&) {
  respond(reply, nullptr);
}

Ref<Xml> FileServiceApi::getQueryTypes() const {
  const Ref<Xml> menu = queryMenu({{"File Query", "file"}});
  menu->first()->setAttribute("allVersion", "true");
  return menu;
}

}  // namespace sarvik
