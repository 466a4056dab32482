#pragma once

#include <QString>
#include <QStringView>
#include <cstdint>

namespace sarvik {

struct Date;

// Numbers to text and back as ECMAScript does it: 5 and not 5.0, 1e+21, "NaN", "Infinity".
QString numberToText(double number);
QString numberToText(double number, int radix);  // 2 to 36
QString toFixed(double number, int decimals);    // rounds half away from zero on the exact binary value
QString toPrecision(double number, int digits);

// The whole text as a number: blank text is 0, "0x1F" is 31, junk is NaN.
double textToNumber(QStringView text);
// The longest prefix that reads as a number, after leading blanks; NaN without one.
double parseFloat(QStringView text);
// Radix 0 takes "0x" for sixteen and else ten.
double parseInt(QStringView text, int radix = 0);

int32_t toInt32(double number);  // modulo 2^32; 0 for what is no finite number
uint32_t toUInt32(double number);

QString dateToText(Date date);  // "Sat Dec 26 05:10:12 GMT+0000 2026", in local time

}  // namespace sarvik
