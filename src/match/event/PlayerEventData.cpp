/*
 * Turns an event into JSON text and back, with enum values written by name; both directions have
 * to use the same field names.
 */
#include "match/event/PlayerEventData.h"

std::string PlayerEventData::PushDataToString() const {
    Service::Formula all;
    all.AddFormula("SenderEvent", core::NameOf(SenderEvent));
    all.AddFormula("Event", core::NameOf(Event));
    all.AddFormula("UserSeat", UserSeat);
    all.AddFormula("Message", Message);
    all.AddFormula("Amount", Amount);
    all.AddFormula("Uni", Uni);
    all.AddFormula("Formula", Formula);
    return all.PassToJson(true);
}

PlayerEventData PlayerEventData::PushStringToData(std::string_view text) {
    PlayerEventData data;
    Service::Formula all;
    try {
        all = Service::Formula::JsonToFormula(text);
    } catch (const std::exception&) {
        // Text that can't be parsed gives the defaults, with type none, which ReturnMessage turns
        // away.
        return data;
    }
    data.SenderEvent = core::ValueOf<DeviceSide>(all["SenderEvent"].Text).value_or(DeviceSide::Client);
    // A name that this client doesn't know becomes none as well.
    data.Event = core::ValueOf<PlayerEventType>(all["Event"].Text).value_or(PlayerEventType::none);
    data.UserSeat = all["UserSeat"].ValueInt();
    data.Message = all["Message"].Text;
    data.Amount = all["Amount"].ValueInt();
    data.Uni = all["Uni"].Text;
    if (all["Formula"].isHave) data.Formula = all["Formula"].SubFormula();
    return data;
}
