/*
 * Counts on a connection of its own to the X server, so that emptying its queue takes no events
 * from the window. The first use of the class runs Listen, which asks for raw button presses on
 * the root window, whichever window they are meant for. From then on WasPressed empties the queue
 * at each call, and WindowDevices hands the answer to QuickClicks, which compares it with what the
 * window saw.
 */
using System.Runtime.InteropServices;

namespace Whistlemark.Engine.Input;

/// <summary>The mouse as X tells of it: every press, where the window only knows whether a button is down when it looks.</summary>
internal static unsafe partial class XMouse
{
    private const int GenericEvent = 35, RawButtonPress = 15, AllPointers = 1, LeftButton = 1;

    private static readonly nint display = OperatingSystem.IsLinux() ? Listen() : 0;

    /// <summary>Whether the left button went down anywhere since the last question. Never, where there is no X.</summary>
    public static bool WasPressed()
    {
        if (display == 0) return false;
        bool pressed = false;
        var received = new Event();
        // Runs to the end even after a hit: a press left in the queue would be told again at the
        // next question.
        while (XPending(display) > 0)
        {
            XNextEvent(display, &received);
            // The data must be fetched before Data may be read, and only what was fetched is
            // freed.
            if (received.Type != GenericEvent || XGetEventData(display, &received) == 0) continue;
            pressed |= received.Data->Button == LeftButton;
            XFreeEventData(display, &received);
        }

        return pressed;
    }

    private static nint Listen()
    {
        try
        {
            nint opened = XOpenDisplay(0);
            int major = 2, minor = 2;
            if (opened == 0 || XIQueryVersion(opened, ref major, ref minor) != 0) return 0;
            // One bit for each kind of event: 1 << 15 is 32768, the top bit of the second of the
            // mask's four bytes.
            int wanted = 1 << RawButtonPress;
            var mask = new EventMask { Device = AllPointers, Length = sizeof(int), Bits = &wanted };
            XISelectEvents(opened, XDefaultRootWindow(opened), &mask, 1);
            return opened;
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Thrown on, the error would leave the initializer of display and break each later use
            // of the class; 0 makes WasPressed answer false.
            return 0;
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct EventMask
    {
        public int Device, Length;
        public int* Bits;
    }

    /// <summary>As large as the largest event.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct Event
    {
        [FieldOffset(0)]
        public int Type;

        /// <summary>
        /// Offset 48 holds where pointers and longs have 8 bytes.
        /// </summary>
        [FieldOffset(48)]
        public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct RawEvent
    {
        [FieldOffset(56)]
        public int Button;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XPending(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XNextEvent(nint display, Event* received);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetEventData(nint display, Event* received);

    [LibraryImport("libX11.so.6")]
    private static partial void XFreeEventData(nint display, Event* received);

    [LibraryImport("libXi.so.6")]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport("libXi.so.6")]
    private static partial int XISelectEvents(nint display, nint window, EventMask* masks, int count);
}
