// A page of which only one is open at a time, and how to reach it. Every screen is one.
//
//     class MailboxPage : public Screen<MailboxPage> {
//     public:
//         static constexpr std::string_view source = "pages/MailboxPage";
//         std::string folder;
//         void OnInit() override { ... }
//     };
//     MailboxPage::OpenPage()->folder = "gifts";              // OnInit finds the folder set
//     if (MailboxPage::Instant) MailboxPage::Instant->...     // the one that is open
//
// Screens that need parameters have an OpenPage of their own, which calls this one first.
#pragma once
#include "ui/Page.h"

template <class T> class Screen : public Page {
public:
    // The existing page, even if hidden, or none.
    static inline engine::Ref<T> Instant;

    // Opens the page. If it is already open, it stays, and its OnInit runs again, which has to update everything that may have changed.
    static T* OpenPage() {
        if (!Instant || Instant->isDontDestroyOnClose) return OpenAnew();
        Instant->onInit();
        return Instant.Get();
    }
    // The same, but closes an open one first, so that the page starts as authored.
    static T* OpenAnew() { return dynamic_cast<T*>(Page::Open(T::source)); }
    // For pages shared by all callers, like an alert: opens it only if there is none.
    static T* GetOrOpen() { return Instant ? Instant.Get() : T::OpenPage(); }

    void Opened() override { Instant = static_cast<T*>(this); }  // whichever name it was opened by
};
