#pragma once
#include <cstdint>
#include <string_view>

// Every key and mouse button: its name, as players see it in key settings, and its number, as settings store it.
// clang-format off
#define KEY_CODES(KEY) \
    KEY(Backspace, 8) KEY(Tab, 9) KEY(Clear, 12) KEY(Return, 13) KEY(Pause, 19) KEY(Escape, 27) KEY(Space, 32) \
    KEY(Exclaim, 33) KEY(DoubleQuote, 34) KEY(Hash, 35) KEY(Dollar, 36) KEY(Percent, 37) KEY(Ampersand, 38) \
    KEY(Quote, 39) KEY(LeftParen, 40) KEY(RightParen, 41) KEY(Asterisk, 42) KEY(Plus, 43) KEY(Comma, 44) \
    KEY(Minus, 45) KEY(Period, 46) KEY(Slash, 47) KEY(Alpha0, 48) KEY(Alpha1, 49) KEY(Alpha2, 50) KEY(Alpha3, 51) \
    KEY(Alpha4, 52) KEY(Alpha5, 53) KEY(Alpha6, 54) KEY(Alpha7, 55) KEY(Alpha8, 56) KEY(Alpha9, 57) KEY(Colon, 58) \
    KEY(Semicolon, 59) KEY(Less, 60) KEY(Equals, 61) KEY(Greater, 62) KEY(Question, 63) KEY(At, 64) \
    KEY(LeftBracket, 91) KEY(Backslash, 92) KEY(RightBracket, 93) KEY(Caret, 94) KEY(Underscore, 95) \
    KEY(BackQuote, 96) KEY(A, 97) KEY(B, 98) KEY(C, 99) KEY(D, 100) KEY(E, 101) KEY(F, 102) KEY(G, 103) KEY(H, 104) \
    KEY(I, 105) KEY(J, 106) KEY(K, 107) KEY(L, 108) KEY(M, 109) KEY(N, 110) KEY(O, 111) KEY(P, 112) KEY(Q, 113) \
    KEY(R, 114) KEY(S, 115) KEY(T, 116) KEY(U, 117) KEY(V, 118) KEY(W, 119) KEY(X, 120) KEY(Y, 121) KEY(Z, 122) \
    KEY(LeftCurlyBracket, 123) KEY(Pipe, 124) KEY(RightCurlyBracket, 125) KEY(Tilde, 126) KEY(Delete, 127) \
    KEY(Keypad0, 256) KEY(Keypad1, 257) KEY(Keypad2, 258) KEY(Keypad3, 259) KEY(Keypad4, 260) KEY(Keypad5, 261) \
    KEY(Keypad6, 262) KEY(Keypad7, 263) KEY(Keypad8, 264) KEY(Keypad9, 265) KEY(KeypadPeriod, 266) \
    KEY(KeypadDivide, 267) KEY(KeypadMultiply, 268) KEY(KeypadMinus, 269) KEY(KeypadPlus, 270) KEY(KeypadEnter, 271) \
    KEY(KeypadEquals, 272) KEY(UpArrow, 273) KEY(DownArrow, 274) KEY(RightArrow, 275) KEY(LeftArrow, 276) \
    KEY(Insert, 277) KEY(Home, 278) KEY(End, 279) KEY(PageUp, 280) KEY(PageDown, 281) KEY(F1, 282) KEY(F2, 283) \
    KEY(F3, 284) KEY(F4, 285) KEY(F5, 286) KEY(F6, 287) KEY(F7, 288) KEY(F8, 289) KEY(F9, 290) KEY(F10, 291) \
    KEY(F11, 292) KEY(F12, 293) KEY(F13, 294) KEY(F14, 295) KEY(F15, 296) KEY(Numlock, 300) KEY(CapsLock, 301) \
    KEY(ScrollLock, 302) KEY(RightShift, 303) KEY(LeftShift, 304) KEY(RightControl, 305) KEY(LeftControl, 306) \
    KEY(RightAlt, 307) KEY(LeftAlt, 308) KEY(RightCommand, 309) KEY(LeftCommand, 310) KEY(LeftWindows, 311) \
    KEY(RightWindows, 312) KEY(AltGr, 313) KEY(Help, 315) KEY(Print, 316) KEY(SysReq, 317) KEY(Break, 318) \
    KEY(Menu, 319) KEY(Mouse0, 323) KEY(Mouse1, 324) KEY(Mouse2, 325) KEY(Mouse3, 326) KEY(Mouse4, 327) \
    KEY(Mouse5, 328) KEY(Mouse6, 329)
// clang-format on

enum class KeyCode : std::int32_t {
    NoKey = 0,
#define KEY(name, code) name = code,
    KEY_CODES(KEY)
#undef KEY
};

std::string_view KeyName(KeyCode key);  // "None" for what is no key
