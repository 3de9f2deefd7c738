#pragma once

/// Helpers for classes that name their members once: MEMBER_EACH(f, a, b, c) gives f(a) f(b) f(c), for up to
/// about 250 names.
#define MEMBER_EXPAND(...) MEMBER_EXPAND1(MEMBER_EXPAND1(MEMBER_EXPAND1(MEMBER_EXPAND1(__VA_ARGS__))))
#define MEMBER_EXPAND1(...) MEMBER_EXPAND0(MEMBER_EXPAND0(MEMBER_EXPAND0(MEMBER_EXPAND0(__VA_ARGS__))))
#define MEMBER_EXPAND0(...) __VA_ARGS__
#define MEMBER_PARENS ()
#define MEMBER_AGAIN() MEMBER_STEP
// Twelve names to each reading: the compiler reads the whole list again as often as MEMBER_EXPAND allows.
#define MEMBER_STEP(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP1(f, __VA_ARGS__))
#define MEMBER_STEP1(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP2(f, __VA_ARGS__))
#define MEMBER_STEP2(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP3(f, __VA_ARGS__))
#define MEMBER_STEP3(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP4(f, __VA_ARGS__))
#define MEMBER_STEP4(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP5(f, __VA_ARGS__))
#define MEMBER_STEP5(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP6(f, __VA_ARGS__))
#define MEMBER_STEP6(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP7(f, __VA_ARGS__))
#define MEMBER_STEP7(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP8(f, __VA_ARGS__))
#define MEMBER_STEP8(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP9(f, __VA_ARGS__))
#define MEMBER_STEP9(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP10(f, __VA_ARGS__))
#define MEMBER_STEP10(f, member, ...) f(member) __VA_OPT__(MEMBER_STEP11(f, __VA_ARGS__))
#define MEMBER_STEP11(f, member, ...) f(member) __VA_OPT__(MEMBER_AGAIN MEMBER_PARENS(f, __VA_ARGS__))
#define MEMBER_EACH(f, ...) __VA_OPT__(MEMBER_EXPAND(MEMBER_STEP(f, __VA_ARGS__)))

/// Inside a component: the members that a panel layout can set and that a clone takes over; everything else starts
/// anew there. `FIELDS(speed, color)` lets a layout say speed="2".
#define FIELDS(...)                                                                                                    \
	template<class Visitor>                                                                                            \
	void VisitFields(Visitor &&visit) {                                                                                \
		MEMBER_EACH(FIELD_VISIT, __VA_ARGS__)                                                                          \
	}                                                                                                                  \
	template<class Self>                                                                                               \
	static void CopyFields(const Self &from, Self &to) {                                                               \
		MEMBER_EACH(FIELD_COPY, __VA_ARGS__)                                                                           \
	}
/// The same for a class whose base has fields too.
#define FIELDS_AFTER(Base, ...)                                                                                        \
	template<class Visitor>                                                                                            \
	void VisitFields(Visitor &&visit) {                                                                                \
		Base::VisitFields(visit);                                                                                      \
		MEMBER_EACH(FIELD_VISIT, __VA_ARGS__)                                                                          \
	}                                                                                                                  \
	template<class Self>                                                                                               \
	static void CopyFields(const Self &from, Self &to) {                                                               \
		Base::CopyFields(from, to);                                                                                    \
		MEMBER_EACH(FIELD_COPY, __VA_ARGS__)                                                                           \
	}
#define FIELD_VISIT(member) visit(#member, member);
#define FIELD_COPY(member) to.member = from.member;
