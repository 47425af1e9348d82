// Reads one stored value of any type, as room keys and tags hold them.
#pragma once
#include <stdexcept>

#include "foundation/formula/Formula.h"

namespace Service::Tools {

class ObjectDefine {
public:
    explicit ObjectDefine(Any value) : m_obj(std::move(value)) {}

    bool IsHave() const { return !m_obj.IsNone(); }
    const Any& Object() const { return m_obj; }

    // Each reads an absent value as 0, false or empty and throws std::invalid_argument when the value cannot be read so.
    std::string String() const { return Exact<std::string>(); }
    std::int32_t Int() const;  // from any number (halves to the even neighbour), text or flag
    bool Bool() const;
    double Double() const { return Exact<double>(); }  // these three only when stored as just that type
    float Float() const { return Exact<float>(); }
    std::int64_t Long() const { return Exact<std::int64_t>(); }
    Service::Formula Formula() const;  // from a formula or its JSON

    // How a formula would keep the value.
    static FormulaData::datatype DefineType(const Any&);
    static bool IsNumeric(const Any&);
    static double NumericToDouble(const Any&);  // 0 for what is no number, and for single bytes

private:
    template <class T> T Exact() const {
        if (!IsHave()) return {};
        if (const T* value = m_obj.Get<T>()) return *value;
        throw std::invalid_argument("the stored value is of another type");
    }
    Any m_obj;
};

}  // namespace Service::Tools
