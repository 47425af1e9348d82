// Reads a value of any type, as stored in room keys and tags.
#pragma once
#include <stdexcept>

#include "foundation/formula/Formula.h"

namespace Service::Tools {

class ObjectDefine {
public:
    explicit ObjectDefine(Any value) : m_obj(std::move(value)) {}

    bool IsHave() const { return !m_obj.IsNone(); }
    const Any& Object() const { return m_obj; }

    // Each returns 0, false or empty for an absent value, and throws std::invalid_argument if the value can't be converted.
    std::string String() const { return Exact<std::string>(); }
    std::int32_t Int() const;  // from any number (halves are rounded to even), text or flag
    bool Bool() const;
    double Double() const { return Exact<double>(); }  // Double, Float and Long: only if stored as exactly that type
    float Float() const { return Exact<float>(); }
    std::int64_t Long() const { return Exact<std::int64_t>(); }
    Service::Formula Formula() const;  // from a formula or its JSON

    // The kind that a formula entry with this value would have.
    static FormulaData::datatype DefineType(const Any&);
    static bool IsNumeric(const Any&);
    static double NumericToDouble(const Any&);  // 0 for anything but a number, and for single bytes

private:
    template <class T> T Exact() const {
        if (!IsHave()) return {};
        if (const T* value = m_obj.Get<T>()) return *value;
        throw std::invalid_argument("the stored value is of another type");
    }
    Any m_obj;
};

}  // namespace Service::Tools
