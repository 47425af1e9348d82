/*
 * Converts values of unknown type by asking for one concrete type after another until one matches.
 * The helpers widen any number to double, and the public methods then check, round or classify the
 * result. Absent values are handled before the conversions that would throw.
 */
#include "foundation/tools/ObjectDefine.h"

#include <cmath>
#include <limits>

namespace Service::Tools {
namespace {

// The fold stops at the first type that matches; if none does, out keeps its old value.
template <class... T> bool AsNumber(const Any& v, double& out) {
    return ([&] {
        const T* n = v.Get<T>();
        if (n) out = double(*n);
        return n;
    }() || ...);
}

bool ReadNumber(const Any& v, double& out) {
    // std::int64_t is long on some platforms and long long on others, so both are listed; a
    // repeated type does no harm.
    return AsNumber<double, std::int32_t, std::int64_t, float, std::uint32_t, std::uint64_t, std::int16_t, std::uint16_t, long long,
                    unsigned long long>(v, out);
}
// Kept apart from ReadNumber because NumericToDouble leaves bytes out, while IsNumeric, Int and
// Bool accept them.
bool ReadByte(const Any& v, double& out) { return AsNumber<std::int8_t, std::uint8_t>(v, out); }

}  // namespace

bool ObjectDefine::IsNumeric(const Any& v) {
    double n;
    return ReadNumber(v, n) || ReadByte(v, n);
}

double ObjectDefine::NumericToDouble(const Any& v) {
    double n = 0;
    ReadNumber(v, n);
    return n;
}

FormulaData::datatype ObjectDefine::DefineType(const Any& v) {
    using datatype = FormulaData::datatype;
    if (v.Get<std::string>()) return datatype::str;
    if (IsNumeric(v)) return datatype::num;
    if (v.Get<bool>()) return datatype::bol;
    if (v.Get<Service::Formula>()) return datatype::formula;
    if (v.Get<Service::Formula::Entry>()) return datatype::formulaData;
    if (v.Get<std::vector<Service::Formula::Entry>>()) return datatype::list;
    // Absent values end up here too.
    return datatype::obj;
}

std::int32_t ObjectDefine::Int() const {
    double number = 0;
    if (!IsHave()) return 0;
    if (const bool* flag = m_obj.Get<bool>()) return *flag;
    if (const std::string* text = m_obj.Get<std::string>()) {
        if (const auto whole = core::ReadWhole<std::int32_t>(*text)) return *whole;
        throw std::invalid_argument("not a whole number: " + *text);
    }
    if (!ReadNumber(m_obj, number) && !ReadByte(m_obj, number)) throw std::invalid_argument("the stored value is not a number");
    // In the default rounding mode 2.5 becomes 2 and 3.5 becomes 4.
    number = std::nearbyint(number);
    // Must come before the cast, which is undefined for values that don't fit. The negated form
    // also rejects NaN, for which both comparisons are false.
    if (!(number >= std::numeric_limits<std::int32_t>::min() && number <= std::numeric_limits<std::int32_t>::max()))
        throw std::invalid_argument("the stored number is out of range");
    return std::int32_t(number);
}

bool ObjectDefine::Bool() const {
    double number = 0;
    if (!IsHave()) return false;
    if (const bool* flag = m_obj.Get<bool>()) return *flag;
    if (const std::string* text = m_obj.Get<std::string>()) {
        if (const auto flag = core::ReadFlag(*text)) return *flag;
        throw std::invalid_argument("neither true nor false: " + *text);
    }
    // Nothing is rounded here: 0.4 counts as true, although Int gives 0 for it.
    if (ReadNumber(m_obj, number) || ReadByte(m_obj, number)) return number != 0;
    throw std::invalid_argument("the stored value is not a flag");
}

Service::Formula ObjectDefine::Formula() const {
    if (const auto* formula = m_obj.Get<Service::Formula>()) return *formula;
    // String throws for a value of another type and gives an empty text for an absent one.
    return Service::Formula::JsonToFormula(String());
}

}  // namespace Service::Tools
