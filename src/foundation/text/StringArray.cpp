#include "foundation/text/StringArray.h"

#include "engine/Log.h"

namespace Service::String {

StringArray::BracketsData StringArray::DataOf(Brackets b) {
    static const BracketsData all[] = {{"", ""}, {"\"", "\""}, {"(", ")"}, {"{", "}"}, {"[", "]"}, {"<", ">"}};
    return all[int(b)];
}

StringArray::StringArray(Brackets master, Brackets content) : m_master(DataOf(master)), m_content(DataOf(content)) {}
StringArray::StringArray(std::string header, std::string footer, std::string contentHeader, std::string contentFooter)
    : m_master{std::move(header), std::move(footer)}, m_content{std::move(contentHeader), std::move(contentFooter)} {}

void StringArray::AddMemeber(const std::string& ID, int Count) {
    if (Count > 0) m_memeber.insert(m_memeber.end(), std::size_t(Count), ID);
}

std::string StringArray::GetString() const {
    std::string text = m_master.header;
    for (const std::string& member : m_memeber) {
        if (&member != &m_memeber.front()) text += ',';
        text += m_content.header + member + m_content.footer;
    }
    text += m_master.footer;
    engine::LogInfo(text);
    return text;
}

}  // namespace Service::String
