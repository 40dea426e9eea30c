# After one click on "Gamepad" the mouse is never touched again, from the title to the first boss's result.
seed 7
scene "main menu"
until object btnstartgame 3
click btnmainmenuoptions
run 0.3
click btnmainmenucontrollersetting
run 0.3
click btngamepad
bypad
run 0.3
click btnmainmenusettingback
run 0.3
choose 0
until object btnstorynext 10
play no object btnstorynext 20
until object btntutorialok 20
expect text txt2 "Press A to claw whatever is right in front of you."
play scene "upgrade" 900
expect vorldonetutorial[0] == 1

# The way to the boss is cut short.
set vorlpts[0] 3000
set vorllevel[0] 11
set vorlcitycheckpoint[0][0] 1
shop
expect vorlpts[0] < 3000
play scene "ingame" 60
play 5
pad Joystick1Button10
run 0.5
click btnresume
run 0.5
expect no object btnresume
play object txtbtnbosscorrect1 900
play bossdefeated == 1 900
play scene "result" 60
expect stagewin == 1
play scene "upgrade" 60
expect faults = 0
