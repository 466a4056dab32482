/*
 * Ties a sheet to a CSV file in both directions: an answer to a poll fills the rows, and changed
 * rows start a delayed upload. heldPath_ tells which file the rows stand for, heldText_ whether
 * they still equal the text last read or written, and isMisread_ turns a save into a notice. A
 * poll, a new path and a new parent first send an edit that still waits. While an upload runs,
 * later texts and polls queue up in upload_, and uploadEnded() works them off.
 */
#include "sheets/queries/csv_table_query.h"

#include <QRegularExpression>

#include "connectors/notices.h"
#include "core/class_info.h"
#include "core/frames.h"
#include "core/listening.h"
#include "sheets/queries/sheet_csv.h"

namespace sarvik {

namespace {

bool triggerAtRest(const CsvTableQuery&) {
  return false;
}

// Not when the text was in another encoding, or holds quotes in the middle of a field (12" pipe): the reader
// drops what stands before those, and a save would drop it from the file.
bool isReadExactly(const QString& text) {
  if (text.contains(QChar::ReplacementCharacter)) return false;
  bool isOutside = false;
  // Cutting at the quotes gives pieces that lie outside and inside a field by turns. An outside
  // piece before a quote must be blank or end in a comma or line break: in a,"b" it is "a," and
  // passes, in 12" pipe it is "12" and fails. A doubled quote leaves an empty outside piece, which
  // passes.
  for (const QStringView piece : text.tokenize(u'"')) {
    isOutside = !isOutside;
    if (!isOutside || piece.end() == QStringView(text).end()) continue;
    const auto last =
        std::find_if(piece.rbegin(), piece.rend(), [](QChar c) { return c != u' ' && c != u'\t'; });
    if (last != piece.rend() && !QStringView(u",\n\r").contains(*last)) return false;
  }
  return true;
}

}  // namespace

KV_REGISTER(CsvTableQuery, FetchingTableQuery, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "CsvTableQuery")
    .implements<IDefaultColumnValues>()
    .property("path", &CsvTableQuery::path, &CsvTableQuery::setPath)
    .property("defaultColumnValues", &CsvTableQuery::defaultColumnValues,
              &CsvTableQuery::setDefaultColumnValues)
    .property("columns", &CsvTableQuery::columns)
    .silent()
    .member("saved")
    .transient()
    .member("save")
    .bindingOnly()
    .property("addRow", triggerAtRest, &CsvTableQuery::setAddRow)
    .bindingOnly()
    .property("removeRow", triggerAtRest, &CsvTableQuery::setRemoveRow)
    .bindingOnly()
    .property("clearRows", triggerAtRest, &CsvTableQuery::setClearRows)
    .bindingOnly()
    .event("save");

// --- settings ---

void CsvTableQuery::setPath(const QString& ord) {
  if (same(path_, ord)) return;
  // The waiting edit belongs to the old file, so it is saved before path_ changes. Outdating the
  // fetch then makes an answer for the old path be dropped and asked for anew.
  saveEdits();
  fetch().outdate();
  assign(path_, ord, "path"_n, [this] { setSaved(false); });
}

void CsvTableQuery::setParent(Object* sheet) {
  const Listener listener(this, &CsvTableQuery::sheetChanged);
  // Saving needs the old sheet, so it comes before the detachment. The held state is cleared
  // before the base class attaches the new sheet and polls, so rows that the new sheet brings
  // along are not taken for the file's.
  saveEdits();
  heldPath_ = heldText_ = QString();
  isMisread_ = false;
  if (parent()) parent()->removeEventListener("propertyChange"_n, listener);
  FetchingTableQuery::setParent(sheet);
  if (parent()) parent()->addEventListener("propertyChange"_n, listener);
  followRows();
}

void CsvTableQuery::setDefaultColumnValues(const Value& values) {
  assign(defaultColumnValues_, values.isNone() ? nullptr : toObservableList(values), "defaultColumnValues"_n);
}

void CsvTableQuery::setAddRow(bool now) {
  if (now && sheet()) sheet()->rows()->addItem(rowOfDefaults());
}

void CsvTableQuery::setRemoveRow(bool now) {
  if (now && sheet()) sheet()->removeRowOrLast(rowIndexToRemove_);
}

void CsvTableQuery::setClearRows(bool now) {
  if (sheet()) sheet()->setClearRows(now);
}

// --- loading ---

bool CsvTableQuery::poll(bool force) {
  saveEdits();
  if (!upload_ || !sheet()) return FetchingTableQuery::poll(force);
  // Loading now could bring back the text from before the upload. The poll is noted, and
  // uploadEnded() makes it up.
  upload_->isPollDue = true;
  return false;
}

bool CsvTableQuery::doPoll() {
  const Ref<ISarvikAPI> host = connector();
  if (!host || path_.isEmpty()) return false;
  host_ = host;
  auto take = [this](const FileContent& content, const QString&, const QString&) { pollCallBack(content); };
  host_->getNodeDocumentFromOrd(fetch().answer(take), path_, true);
  return true;
}

// A quote that is never closed would swallow all later rows. An empty answer is rather a fault of the host
// than a file that has lost even its header.
bool CsvTableQuery::isWholeFile(const FileContent& content) const {
  static const QRegularExpression page(QStringLiteral(R"(^\s*<(html|!doctype|\?xml))"),
                                       QRegularExpression::CaseInsensitiveOption);
  // A web page may arrive in place of the file, so the start of the text is checked for one.
  if (content.text.left(200).contains(page)) return false;
  if (!content.isFinal || !content.failure.isEmpty() || !content.bytes.isEmpty()) return false;
  return content.text.isEmpty() ? sheet()->rows()->length() == 0 : content.text.count(u'"') % 2 == 0;
}

void CsvTableQuery::pollCallBack(const FileContent& content) {
  const Ref<KvTableSheet> filled = sheet();
  // The answer is older than the edit, and filling the sheet would wipe the edit out before it is
  // saved.
  if (!filled || autosave_.isPending()) return;  // an edit has overtaken the load
  // Both marks are cleared before the filling, because the new rows reach noteEdit() through the
  // listeners. With either mark set, the load would start an autosave of its own.
  heldPath_ = QString();
  isMisread_ = false;
  const bool isWhole = isWholeFile(content);
  // New rows would end the typing in a grid's cell.
  if (isWhole && (heldText_.isEmpty() || content.text != heldText_)) {
    hasAllCells_ = fillFromCsv(*filled, content.text);
    // Set after the filling, since noteEdit() empties it when the rows change. If the text is the
    // same as before, the rows stay and hasAllCells_ keeps its earlier result.
    heldText_ = content.text;
  }
  isMisread_ = !isWhole || !hasAllCells_ || !isReadExactly(content.text);
  if (!isMisread_) heldPath_ = path_;
  setSaved(!isMisread_);
}

// --- edits ---

void CsvTableQuery::followRows() {
  const Ref<ObservableList> rows = sheet() ? sheet()->rows() : nullptr;
  moveListeners(followedRows_, rows, {{"collectionChange"_n, {this, &CsvTableQuery::rowsChanged}}});
  followedRows_ = rows;
}

void CsvTableQuery::sheetChanged(PropertyChangeEvent& event) {
  if (event.property() != "rows"_n) return;
  // Assigning new rows replaces the whole list, so the listener has to move to the new one.
  followRows();
  noteEdit();
}

void CsvTableQuery::rowsChanged(CollectionEvent& event) {
  if (event.kind() != CollectionEvent::Kind::None && event.kind() != CollectionEvent::Kind::Refresh)
    noteEdit();
}

// The rows of one file never go into another by themselves.
void CsvTableQuery::noteEdit() {
  heldText_ = QString();
  const bool standsForFile = !heldPath_.isNull() && heldPath_ == path_;
  // A misread file also starts the delay, so that saveNow() can tell the user that the edit is not
  // sent.
  if (!saveOnChange_ || !(standsForFile || isMisread_)) return;
  // Each edit starts the delay again: edits at 0 and 600 milliseconds give one save at 1600.
  autosave_.cancel();
  autosave_ = after(autosaveDelay, this, [this] { saveNow(); });
}

void CsvTableQuery::saveEdits() {
  if (autosave_.isPending()) saveNow();
}

// --- saving ---

void CsvTableQuery::saveWritten() {
  // The reset on a later frame comes through here again with false and must not save a second
  // time.
  if (!save_) return;
  callLater(this, [this] { setSave(false); });
  saveNow();
}

void CsvTableQuery::saveNow() {
  // A save on request covers the waiting edit too, so the delayed one is cancelled.
  forgetEdits();
  if (isMisread_) return noticeNotSent(path_);
  if (!host_ || !sheet() || path_.isEmpty() || heldPath_.isNull()) return;
  // Kept so that a later poll that reads this same text leaves the rows alone.
  heldText_ = encodeCSV(*sheet());
  const QByteArray text = heldText_.toUtf8();
  if (upload_) {
    // A newer text for the same path replaces the one that waits, so states in between are
    // skipped. Holding the query keeps it alive until the queue is sent.
    upload_->waiting.insert(path_, text);
    upload_->query = this;
  } else {
    upload_ = Upload();
    upload(path_, text);
  }
  // A load under way may carry the file as it was before this save, so its answer is no longer
  // wanted.
  fetch().drop();
  setSaved(false);
  dispatch("save"_n);
}

// One at a time, so that the latest text is the one that stays.
void CsvTableQuery::upload(const QString& ord, const QByteArray& text) {
  host_->uploadFile(whileAlive(this, [this, ord](const QString&) { uploadEnded(ord, true); }), ord, text,
                    whileAlive(this, [this, ord] { uploadEnded(ord, false); }));
}

void CsvTableQuery::uploadEnded(const QString& ord, bool succeeded) {
  if (!succeeded) noticeLost(ord);
  if (!upload_->waiting.isEmpty()) {
    // The key is copied because take() removes the entry that it comes from.
    const QString next = upload_->waiting.firstKey();
    return upload(next, upload_->waiting.take(next));
  }
  // upload_ is emptied before poll(), which would otherwise just mark itself as due again.
  const bool isPollDue = std::exchange(upload_, {})->isPollDue;
  if (succeeded && ord == path_ && sheet()) {
    // After a save under a new path the sheet stands for that file, and later edits are saved
    // there.
    heldPath_ = ord;
    setSaved(true);
  }
  if (isPollDue) poll();
}

}  // namespace sarvik
