/*
 * Turns the cells of a row into the fields of a record. ReadInto goes through the field
 * descriptions, finds each cell by its column and lets ReadCell write it at the field's offset, in
 * the form that the type's kind calls for.
 */
#include "gamedata/GameData.h"

#include <stdexcept>

#include "engine/Log.h"
#include "foundation/text/CommaList.h"

namespace {

// The casts are unchecked: the type must describe the object that the pointer leads to.
void ReadCell(std::string_view cell, void* to, const core::Type& type) {
    using core::Kind;
    using Service::String::To;
    switch (type.kind) {
        case Kind::flag: return To(cell, *static_cast<bool*>(to));
        case Kind::i32: return To(cell, *static_cast<std::int32_t*>(to));
        case Kind::i64: return To(cell, *static_cast<std::int64_t*>(to));
        case Kind::f32: return To(cell, *static_cast<float*>(to));
        case Kind::f64: return To(cell, *static_cast<double*>(to));
        case Kind::text: *static_cast<std::string*>(to) = cell; return;
        case Kind::enumeration:
            // The value is written as 32 bits, so the enum must have that size.
            for (const core::Enumerator& word : type.enumerators)
                if (word.name == core::Trimmed(cell)) *static_cast<std::int32_t*>(to) = std::int32_t(word.value);
            return;
        case Kind::list:
            // Empties the list first, so that reading again does not append. Each item then goes
            // through ReadCell in the slot that add returns.
            type.box->clear(to);
            for (const std::string& item : Service::String::CommarStringToList(cell)) ReadCell(item, type.box->add(to, {}), *type.element);
            return;
        case Kind::custom: type.text->read(to, cell); return;
        default: throw std::logic_error("no cell of a table can hold this: read it in PushData");
    }
}

}  // namespace

void GameData::ReadInto(void* record, std::span<const core::Field> fields) const {
    // A field named m_Price takes the column Price.
    for (const core::Field& field : fields) ReadCell(GetValue(ColumnOf(field)), static_cast<char*>(record) + field.offset, *field.type);
}

const std::string& GameData::GetValue(std::string_view key) const {
    // Static, because the caller gets a reference that must stay valid after the return.
    static const std::string empty;
    if (const std::string* text = dict.Find(key)) return *text;
    engine::LogError("Find null value : " + std::string(key));
    return empty;
}
