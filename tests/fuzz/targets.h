#pragma once

#include <QByteArray>
#include <map>

// What the fuzzer feeds. A target returns when the program took the input well, by refusing it too; it throws
// an Error when objects are left over. What is shown here never reaches another machine, a browser or a file.
namespace sarvik::fuzz {

using Target = void (*)(const QByteArray& input);
const std::map<QString, Target>& targets();
QString corpusFolder();

void tryGeneratedDocument(const QByteArray& input);  // loaded, painted, tapped, written and cleared
void tryMarkup(const QByteArray& input);             // the same for the input itself
void tryMembers(const QByteArray& input);            // members and methods with odd arguments
void tryPicture(const QByteArray& input);
void tryReplies(const QByteArray& input);  // those of the sample host, damaged on their way
void tryText(const QByteArray& input);

// With SARVIK_FUZZ_PRINT set, shows what the input was turned into.
void trace(const QString& text);

}  // namespace sarvik::fuzz
