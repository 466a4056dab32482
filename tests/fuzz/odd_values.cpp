/*
 * Holds two fixed lists of odd numbers and odd texts, and lets the input pick from them. The place
 * in a list decides which bytes lead to an entry, so inserting one changes what existing inputs
 * mean.
 */
#include "fuzz/odd_values.h"

namespace sarvik::fuzz {

// The first entry is what used-up input gives, here an ordinary 100.
QString oddNumber(Choices& choices) {
  static const QStringList numbers =
      QStringLiteral(
          "100 0 1 2 3 10 40 250 0.5 -1 -50 1e-9 1e6 -1e6 2147483647 4294967295 1e308 NaN Infinity -Infinity")
          .split(u' ');
  return choices.among(numbers);
}

// Split at "~" because the texts contain spaces and commas. The leading "~" makes the first entry
// empty, which is what used-up input gives.
QString oddText(Choices& choices) {
  static const QStringList texts =
      QStringLiteral(
          "~Pump "
          "1~true~false~null~none~auto~on~off~all~50%~left~right~top~bottom~center~middle~fill~fit~fitRatio~"
          "horizontal~vertical~absolute~tile~solid~circle~pendulum~click~mouseDown & "
          "Up~creationComplete~swipe left~"
          "At Once~After Previous~With "
          "Previous~string~number~boolean~trigger~LogicGroup~TableDataEditor~formated~"
          "conditionTable~advanced~RegExp~(a+)+$~value~text~width~visible~data~parent~a0~a1~content~#ff8800~"
          "0xFF~"
          "red~1,2,3,4~0,0 10,10 1e9,5~M0 0L9 9z~bold 12pt Arial~2 dashed red~linearGradient(stop(0% red) "
          "stop(100% "
          "blue))~image(source(file:!a.png))~slot:/AHU1~slot:~file:!kvml/overview.kvml~station:|slot:/"
          "a|kvml:b~"
          "http://host/a.png~[HOST]~%name% %~<b>a</b><font size='1e9'>b~&#0;~שלום 🔥~"
          "a\nb~a = a + 1~parent.parent.visible = false~today~<mx:Label/>")
          .split(u'~');
  if (choices.oneIn(8)) return oddNumber(choices);
  // One in 64 is repeated 500 times, to try long texts.
  return choices.oneIn(64) ? choices.among(texts).repeated(500) : choices.among(texts);
}

}  // namespace sarvik::fuzz
