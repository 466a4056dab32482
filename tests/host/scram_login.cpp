#include "host/scram_login.h"

#include <QMessageAuthenticationCode>
#include <QPasswordDigestor>
#include <QUuid>

namespace sarvik::host {

namespace {

constexpr auto scramHash = QCryptographicHash::Sha256;
constexpr int scramIterations = 10'000;
constexpr char scramSalt[] = "salt of the harbour";

QByteArray scramAttribute(const QByteArray& message, const QByteArray& name) {
  for (const QByteArray& piece : message.split(','))
    if (piece.startsWith(name + '=')) return piece.mid(name.size() + 1);
  return {};
}

QByteArray keyedHash(const QByteArray& key, const QByteArray& data) {
  return QMessageAuthenticationCode::hash(data, key, scramHash);
}

}  // namespace

std::optional<Response> ScramLogin::answer(const Request& request) {
  if (!isOn || request.path != "/login") return std::nullopt;
  const QByteArray first = "action=sendClientFirstMessage&clientFirstMessage=n,,";
  const QByteArray last = "action=sendClientFinalMessage&clientFinalMessage=";
  if (request.body.startsWith(first)) return answerFirst(request.body.mid(first.size()));
  if (request.body.startsWith(last)) return answerFinal(request.body.mid(last.size()));
  if (request.method == "POST") return Response::error(403, "No tokens here");
  return Response::page("<form method='post'><input type='hidden' id='scheme' value='cookieDigest'/></form>");
}

Response ScramLogin::answerFirst(const QByteArray& bareMessage) {
  const QByteArray nonce = scramAttribute(bareMessage, "r") + QUuid::createUuid().toByteArray(QUuid::Id128);
  const QByteArray reply =
      "r=" + nonce + ",s=" + QByteArray(scramSalt).toBase64() + ",i=" + QByteArray::number(scramIterations);
  const QByteArray user = scramAttribute(bareMessage, "n").replace("=2C", ",").replace("=3D", "=");
  exchanges_[nonce] = {QString::fromUtf8(user), bareMessage + ',' + reply};
  return Response::text(reply);
}

Response ScramLogin::answerFinal(const QByteArray& message) {
  const Exchange exchange = exchanges_.take(scramAttribute(message, "r"));
  const Element* user = site_.users.find(exchange.user);
  if (!user) return Response::text("e=unknown-user");
  const QByteArray salted = QPasswordDigestor::deriveKeyPbkdf2(scramHash, user->value("password").toUtf8(),
                                                               scramSalt, scramIterations, 32);
  const QByteArray whole = exchange.firstMessages + ',' + message.left(message.lastIndexOf(",p="));
  QByteArray proof = keyedHash(salted, "Client Key");
  const QByteArray signature = keyedHash(QCryptographicHash::hash(proof, scramHash), whole);
  for (qsizetype i = 0; i < proof.size(); ++i) proof[i] = char(proof[i] ^ signature[i]);
  if (proof.toBase64() != scramAttribute(message, "p")) return Response::text("e=invalid-proof");
  return withSession(Response::text("v=" + keyedHash(keyedHash(salted, "Server Key"), whole).toBase64()),
                     site_.users.openSession(exchange.user));
}

}  // namespace sarvik::host
