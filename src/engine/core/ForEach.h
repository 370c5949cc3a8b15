#pragma once

// FOR_EACH(macro, a, b, c) is macro(a) macro(b) macro(c), for up to 320 entries.
// One round handles sixteen entries, because the preprocessor reads everything again each round.
#define FOR_EACH(macro, ...) __VA_OPT__(FOR_EACH_ROUNDS(FOR_EACH_1(macro, __VA_ARGS__)))

#define FOR_EACH_1(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_2(macro, __VA_ARGS__))
#define FOR_EACH_2(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_3(macro, __VA_ARGS__))
#define FOR_EACH_3(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_4(macro, __VA_ARGS__))
#define FOR_EACH_4(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_5(macro, __VA_ARGS__))
#define FOR_EACH_5(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_6(macro, __VA_ARGS__))
#define FOR_EACH_6(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_7(macro, __VA_ARGS__))
#define FOR_EACH_7(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_8(macro, __VA_ARGS__))
#define FOR_EACH_8(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_9(macro, __VA_ARGS__))
#define FOR_EACH_9(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_10(macro, __VA_ARGS__))
#define FOR_EACH_10(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_11(macro, __VA_ARGS__))
#define FOR_EACH_11(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_12(macro, __VA_ARGS__))
#define FOR_EACH_12(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_13(macro, __VA_ARGS__))
#define FOR_EACH_13(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_14(macro, __VA_ARGS__))
#define FOR_EACH_14(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_15(macro, __VA_ARGS__))
#define FOR_EACH_15(macro, entry, ...) macro(entry) __VA_OPT__(FOR_EACH_16(macro, __VA_ARGS__))
#define FOR_EACH_16(macro, entry, ...) \
    macro(entry) __VA_OPT__(FOR_EACH_NEXT FOR_EACH_PARENS(macro, __VA_ARGS__))

// A macro can't expand itself, so the next round is only named here and expanded by another pass.
#define FOR_EACH_NEXT() FOR_EACH_1
#define FOR_EACH_PARENS ()
#define FOR_EACH_ROUNDS(...) FOR_EACH_5X(FOR_EACH_5X(FOR_EACH_5X(FOR_EACH_5X(__VA_ARGS__))))
#define FOR_EACH_5X(...) FOR_EACH_1X(FOR_EACH_1X(FOR_EACH_1X(FOR_EACH_1X(__VA_ARGS__))))
#define FOR_EACH_1X(...) __VA_ARGS__
