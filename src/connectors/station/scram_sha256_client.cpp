/*
 * Logs in by challenge and response, so that the password itself is not sent. The first answer
 * brings a salt and an iteration count, from which the salted password is derived in timed slices;
 * then a proof goes out, and the last answer must carry the server's own signature. Each step
 * leaves in members what the next one needs, so an object serves one exchange at a time. An
 * exchange that does not hold gives false and a null failure.
 */
#include "connectors/station/scram_sha256_client.h"

#include <openssl/hmac.h>
#include <openssl/sha.h>

#include <QRandomGenerator>

#include "connectors/session_signs.h"
#include "core/clock.h"

namespace sarvik {

namespace {

const unsigned char* octets(const QByteArray& bytes) {
  return reinterpret_cast<const unsigned char*>(bytes.constData());
}

QByteArray sha256(const QByteArray& data) {
  QByteArray digest(SHA256_DIGEST_LENGTH, 0);
  SHA256(octets(data), size_t(data.size()), reinterpret_cast<unsigned char*>(digest.data()));
  return digest;
}

QByteArray hmacSha256(const QByteArray& key, const QByteArray& data) {
  QByteArray digest(SHA256_DIGEST_LENGTH, 0);
  HMAC(EVP_sha256(), key.constData(), int(key.size()), octets(data), size_t(data.size()),
       reinterpret_cast<unsigned char*>(digest.data()), nullptr);
  return digest;
}

// b must be at least as long as a. The callers here pass digests of 32 bytes.
QByteArray exclusiveOr(QByteArray a, const QByteArray& b) {
  for (qsizetype i = 0; i < a.size(); ++i) a[i] = char(a[i] ^ b[i]);
  return a;
}

// "=" has to go first, or the one in "=2C" would be escaped again: "a,b" becomes "a=2Cb", not
// "a=3D2Cb".
QByteArray wordPrep(const QString& name) {
  return name.toUtf8().replace("=", "=3D").replace(",", "=2C");
}

QHash<QByteArray, QByteArray> parseMessage(const QByteArray& message) {
  QHash<QByteArray, QByteArray> attributes;
  // Cuts at the first "=" only, so that the padding at the end of a Base64 value stays part of it.
  for (const QByteArray& piece : message.split(','))
    if (const qsizetype sign = piece.indexOf('='); sign > 0)
      attributes[piece.left(sign)] = piece.mid(sign + 1);
  return attributes;
}

// Neither a message of the exchange nor a no: the station is out of order, and may be asked again.
bool isGarbled(const HttpResponse& response) {
  const auto attributes = parseMessage(response.body);
  const bool isMessage = attributes.contains("i") || attributes.contains("v") || attributes.contains("e");
  return !isMessage && !response.body.isEmpty() && !refusesLogin(response);
}

}  // namespace

ScramSha256Client::ScramSha256Client(const QString& username, const QString& password,
                                     const QByteArray& nonce)
    : password_(password.toUtf8()),
      clientNonce_(nonce),
      clientFirstMessageBare_("n=" + wordPrep(username) + ",r=" + nonce) {}

QByteArray ScramSha256Client::randomNonce() {
  quint32 words[4];
  QRandomGenerator::system()->fillRange(words);
  return QByteArray(reinterpret_cast<const char*>(words), sizeof words).toBase64();
}

void ScramSha256Client::authenticate(const QString& address, Result result) {
  address_ = address;
  result_ = std::move(result);
  sendHttp("action=sendClientFirstMessage&clientFirstMessage=n,," + clientFirstMessageBare_,
           &ScramSha256Client::takeServerFirstMessage);
}

void ScramSha256Client::sendHttp(const QByteArray& message,
                                 void (ScramSha256Client::*answered)(const QByteArray&)) {
  const HttpRequest request{.address = address_ + u'?' + QString::fromUtf8(message),
                            .method = HttpRequest::Method::Post,
                            .body = message,
                            .contentType = QStringLiteral("application/x-niagara-login-support"),
                            .timeLimit = 10'000};
  HttpClient::instance().send(request, this, [this, answered](const HttpResponse& response) {
    if (!response.isSuccess()) return result_(false, &response);
    if (!isGarbled(response)) return (this->*answered)(response.body);
    // Lets callers tell a station out of order from a refusal. It is a local, so the pointer holds
    // only during the call.
    const HttpResponse failure{.errorText = QStringLiteral("The answer cannot be read"),
                               .status = response.status};
    result_(false, &failure);
  });
}

void ScramSha256Client::takeServerFirstMessage(const QByteArray& message) {
  constexpr int mostIterations = 1'000'000;
  const auto attributes = parseMessage(message);
  const QByteArray nonce = attributes["r"], salt = QByteArray::fromBase64(attributes["s"]);
  const int iterations = attributes["i"].toInt();
  // A nonce that is not ours, made longer, belongs to another exchange.
  const bool isOurs = nonce.startsWith(clientNonce_) && nonce.size() > clientNonce_.size();
  if (!isOurs || salt.isEmpty() || iterations < 1 || iterations > mostIterations)
    return result_(false, nullptr);

  clientFinalMessageWithoutProof_ = "c=biws,r=" + nonce;
  // Both sides sign exactly these bytes, so the server's message goes in as it came, not rebuilt
  // from its attributes.
  authMessage_ = clientFirstMessageBare_ + ',' + message + ',' + clientFinalMessageWithoutProof_;
  saltedPassword_ = QByteArray(SHA256_DIGEST_LENGTH, 0);
  // The length is given because the block number starts with zero bytes, at which a plain C string
  // would end.
  deriveSaltedPassword(salt + QByteArray("\0\0\0\1", 4), iterations);
}

// The one block of PBKDF2, in slices, so that the screen stays alive.
void ScramSha256Client::deriveSaltedPassword(QByteArray link, int iterations) {
  constexpr int slice = 4096;
  for (int i = 0; i < std::min(iterations, slice); ++i) {
    link = hmacSha256(password_, link);
    saltedPassword_ = exclusiveOr(std::move(saltedPassword_), link);
  }
  if (iterations <= slice) return sendClientFinalMessage();
  // The link and the count travel in the timer, the running result in saltedPassword_: 10,000
  // iterations take rounds of 4096, 4096 and 1808.
  after(1, this, [this, link, iterations] { deriveSaltedPassword(link, iterations - slice); });
}

void ScramSha256Client::sendClientFinalMessage() {
  const QByteArray clientKey = hmacSha256(saltedPassword_, "Client Key");
  // The server needs to keep only the hash of the client key. It works out the same signature,
  // takes it off the proof and hashes what is left to compare.
  const QByteArray proof = exclusiveOr(clientKey, hmacSha256(sha256(clientKey), authMessage_));
  sendHttp("action=sendClientFinalMessage&clientFinalMessage=" + clientFinalMessageWithoutProof_ +
               ",p=" + proof.toBase64(),
           &ScramSha256Client::takeServerFinalMessage);
}

void ScramSha256Client::takeServerFinalMessage(const QByteArray& message) {
  // A reply with an error has no "v", and its empty value cannot equal the 44 characters of a
  // signature, so it counts as not proven.
  const QByteArray signature = hmacSha256(hmacSha256(saltedPassword_, "Server Key"), authMessage_);
  result_(parseMessage(message).value("v") == signature.toBase64(), nullptr);
}

}  // namespace sarvik
